#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Callback.h"
#include "engine/core/Error.h"

namespace Quib {

struct LoginCalendarInfo;

// The calendars that reward a player for coming back.
class LoginCalendarFacade : public Engine::Object {
 public:
  using Calendar = std::shared_ptr<LoginCalendarInfo>;

  Engine::Event<const Calendar&> OnCalendarSelected;
  Engine::Event<> OnCalendarUnselected, OnNewCalendarReceived, OnCalendarsRemoved, OnExpiredCalendarClaimError;
  Engine::Event<const std::map<std::string, Calendar>&> OnCalendarInfoUpdated;  // those that have changed

  std::vector<Calendar> GetCalendars() const {  // that he has or could buy
    Engine::NotBuilt("LoginCalendarFacade::GetCalendars");
  }
  bool HasEventKey(const std::string& /*eventKey*/) const { Engine::NotBuilt("LoginCalendarFacade::HasEventKey"); }
  bool HasCalendarsWithClaimableRewards() const {
    Engine::NotBuilt("LoginCalendarFacade::HasCalendarsWithClaimableRewards");
  }
  bool HasClaimableOrBuyableCalendars() const {
    Engine::NotBuilt("LoginCalendarFacade::HasClaimableOrBuyableCalendars");
  }

  void SelectCalendar(const std::string& /*eventKey*/) { Engine::NotBuilt("LoginCalendarFacade::SelectCalendar"); }
  void UnselectCalendar() { Engine::NotBuilt("LoginCalendarFacade::UnselectCalendar"); }
  void RequestClaimDrop(const Calendar& /*calendar*/) { Engine::NotBuilt("LoginCalendarFacade::RequestClaimDrop"); }
  void PurchaseCalendar(const std::string& /*storeOfferEventId*/) {
    Engine::NotBuilt("LoginCalendarFacade::PurchaseCalendar");
  }
  void MarkSeenFeedbackAnimation(const Calendar& /*calendar*/) {
    Engine::NotBuilt("LoginCalendarFacade::MarkSeenFeedbackAnimation");
  }
  // Takes the place of those that wait; "": whichever is there.
  void ClearAndEnqueueLoginCalendarCommand(const std::string& /*eventId*/) {
    Engine::NotBuilt("LoginCalendarFacade::ClearAndEnqueueLoginCalendarCommand");
  }

 protected:
  LoginCalendarFacade() = default;
};

}  // namespace Quib
