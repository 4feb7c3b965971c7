#pragma once

#include "source/Game/Services/IClientSubService.h"

namespace Quib {

namespace Client {
struct TLoginCalendarConfigAndState;
}
struct LoginCalendarInfo;

// The calendars that reward a player for coming back, as the server tells them.
class LoginCalendarService : public IClientSubService {
 public:
  using IClientSubService::IClientSubService;
  using Calendar = std::shared_ptr<LoginCalendarInfo>;
  using Done = Engine::Callback<void()>;
  void Initialize() override { Status = EStatus::Ready; }
  void EvaluateFirstTime() { Engine::NotBuilt("LoginCalendarService::EvaluateFirstTime"); }

  Engine::Event<const Calendar&> OnCalendarSelected;
  Engine::Event<> OnCalendarUnselected, OnNewCalendarReceived, OnCalendarsRemoved, OnExpiredCalendarClaimError,
      OnFirstEvaluateFinished;
  Engine::Event<const std::map<std::string, Calendar>&> OnCalendarInfoUpdated;  // those that have changed

  std::vector<Calendar> GetCalendars() const { Engine::NotBuilt("LoginCalendarService::GetCalendars"); }
  bool HasEventKey(const std::string& /*eventKey*/) const { Engine::NotBuilt("LoginCalendarService::HasEventKey"); }
  bool HasCalendarsWithClaimableRewards() const {
    Engine::NotBuilt("LoginCalendarService::HasCalendarsWithClaimableRewards");
  }
  bool HasClaimableOrBuyableCalendars() const {
    Engine::NotBuilt("LoginCalendarService::HasClaimableOrBuyableCalendars");
  }

  void RequestEvaluate(bool /*isUnrestricted*/, Done /*finished*/) {
    Engine::NotBuilt("LoginCalendarService::RequestEvaluate");
  }
  void ApplyStateRefresh() {
    Engine::NotBuilt("LoginCalendarService::ApplyStateRefresh");
  }  // the server may have others
  void RequestClaim(const std::string& /*eventKey*/, int16_t /*lastClaimIndex*/) {
    Engine::NotBuilt("LoginCalendarService::RequestClaim");
  }
  void UpdateCalendarState(const Client::TLoginCalendarConfigAndState& /*state*/, const std::string& /*eventKey*/) {
    Engine::NotBuilt("LoginCalendarService::UpdateCalendarState");
  }

  void SelectCalendar(const std::string& /*eventKey*/) { Engine::NotBuilt("LoginCalendarService::SelectCalendar"); }
  void UnselectCalendar() { Engine::NotBuilt("LoginCalendarService::UnselectCalendar"); }
  void ScheduleClearAndEnqueueLoginCalendarCommand(const std::string& /*eventId*/) {
    Engine::NotBuilt("LoginCalendarService::ScheduleClearAndEnqueueLoginCalendarCommand");
  }
  void MarkSeenFeedbackAnimation(const Calendar& /*calendar*/) {
    Engine::NotBuilt("LoginCalendarService::MarkSeenFeedbackAnimation");
  }
};

}  // namespace Quib
