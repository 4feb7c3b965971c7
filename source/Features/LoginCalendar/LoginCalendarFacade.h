#pragma once

#include "source/Features/LoginCalendar/LoginCalendarService.h"

namespace Quib {

class StoreFacade;

// The calendars that reward a player for coming back, for screens.
class LoginCalendarFacade : public Engine::Object {
 public:
  using Calendar = LoginCalendarService::Calendar;

  LoginCalendarFacade(Engine::Ref<LoginCalendarService> loginCalendarService, Engine::Ref<StoreFacade> storeFacade);

  auto& OnCalendarSelected() const { return _loginCalendarService->OnCalendarSelected; }
  auto& OnCalendarUnselected() const { return _loginCalendarService->OnCalendarUnselected; }
  auto& OnNewCalendarReceived() const { return _loginCalendarService->OnNewCalendarReceived; }
  // The calendars that have changed.
  auto& OnCalendarInfoUpdated() const { return _loginCalendarService->OnCalendarInfoUpdated; }
  auto& OnCalendarsRemoved() const { return _loginCalendarService->OnCalendarsRemoved; }
  auto& OnExpiredCalendarClaimError() const { return _loginCalendarService->OnExpiredCalendarClaimError; }

  // The player's own, and those on sale.
  std::vector<Calendar> GetCalendars() const { return _loginCalendarService->GetCalendars(); }
  bool HasCalendarOf(const std::string& eventId) const { return _loginCalendarService->HasCalendarOf(eventId); }
  bool HasEventKey(const std::string& eventKey) const { return _loginCalendarService->HasEventKey(eventKey); }
  bool HasCalendarsWithClaimableRewards() const { return _loginCalendarService->HasCalendarsWithClaimableRewards(); }
  bool HasClaimableOrBuyableCalendars() const { return _loginCalendarService->HasClaimableOrBuyableCalendars(); }

  void SelectCalendar(const std::string& eventKey) { _loginCalendarService->SelectCalendar(eventKey); }
  void UnselectCalendar() { _loginCalendarService->UnselectCalendar(); }
  void RequestClaimDrop(const Calendar& calendar) { _loginCalendarService->RequestClaim(calendar->EventKey); }
  void UpdateCalendarState(const Client::TLoginCalendarConfigAndState& state, const std::string& eventKey) {
    _loginCalendarService->UpdateCalendarState(state, eventKey);
  }
  void PurchaseCalendar(const std::string& storeOfferEventId);
  void MarkSeenFeedbackAnimation(const Calendar& calendar) {
    _loginCalendarService->MarkSeenFeedbackAnimation(calendar);
  }
  // Shows the calendar of that event, or for "" any calendar, instead of those that wait in the queue.
  void ClearAndEnqueueLoginCalendarCommand(const std::string& eventId) {
    _loginCalendarService->ScheduleClearAndEnqueueLoginCalendarCommand(eventId);
  }

 private:
  void FetchPurchased(const Engine::Callback<void()>&);

  Engine::Ref<LoginCalendarService> _loginCalendarService;
  Engine::Ref<StoreFacade> _storeFacade;
};

}  // namespace Quib
