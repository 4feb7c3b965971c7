#pragma once

#include "source/Features/LoginCalendar/LoginCalendarCache.h"
#include "source/Game/Services/IClientSubService.h"
#include "source/Game/Services/RequestSchedule.h"
#include "source/Game/Services/ServerAlarm.h"

namespace Quib {

namespace Client {
struct TEvaluateLoginCalendarResponse;
}
class GlobalTimeService;
class InventoryService;
class QueueService;

// The calendars that reward a player for coming back. The game shows new days and claims at once; the server's response
// may correct that.
class LoginCalendarService : public IClientSubService {
 public:
  using Calendar = LoginCalendarCache::Calendar;
  using Calendars = LoginCalendarCache::Calendars;
  using Done = Engine::Callback<void()>;

  LoginCalendarService(ClientServices& parent, Engine::Ref<InventoryService> inventoryService,
                       Engine::Ref<GlobalTimeService> globalTimeService, Engine::Ref<QueueService> queueService);
  void Initialize() override { Status = EStatus::Ready; }
  void AfterInitialize() override;
  void EvaluateFirstTime();  // called after the first request for the player's events

  Engine::Event<const Calendar&> OnCalendarSelected;
  Engine::Event<> OnCalendarUnselected, OnNewCalendarReceived, OnCalendarsRemoved, OnExpiredCalendarClaimError,
      OnFirstEvaluateFinished;
  Engine::Event<const std::map<std::string, Calendar>&> OnCalendarInfoUpdated;  // the calendars that have changed

  Calendars GetCalendars() const;                        // those that the player has or could buy
  bool HasCalendarOf(const std::string& eventId) const;  // among these; "": any
  bool HasEventKey(const std::string& eventKey) const { return _cache.GetCalendarByEventKey(eventKey) != nullptr; }
  bool HasCalendarsWithClaimableRewards() const;
  bool HasClaimableOrBuyableCalendars() const;

  void RequestEvaluate(bool isUnrestricted = false, Done finished = {});  // `finished` is called after a failure, too
  void ApplyStateRefresh();                        // predicts the current state, then requests it
  void PredictNextStateRefresh();                  // the same without a request
  void RequestClaim(const std::string& eventKey);  // claims the day that is due
  void UpdateCalendarState(const Client::TLoginCalendarConfigAndState& state, const std::string& eventKey);

  void SelectCalendar(const std::string& eventKey);
  void UnselectCalendar();
  // Opens that event's calendar once the player is at home, instead of any other calendar that is waiting to open.
  void ScheduleClearAndEnqueueLoginCalendarCommand(const std::string& eventId);
  void MarkSeenFeedbackAnimation(const Calendar& calendar);

 private:
  void ApplyEvaluation(const Client::TEvaluateLoginCalendarResponse& response);
  void NotifyUpdated(const Calendar& changed);
  void Remove(const Calendars& calendars);
  void ExpectNextEvent();

  void RollBack(const LoginCalendarInfo& before, const LoginCalendarDropInfo& drop, const Client::ErrorResponse& error);

  void OfferClaimable();
  void EnqueueLoginCalendarCommand(bool hasNewCalendars);
  void ClearAndEnqueueLoginCalendarCommand(const std::string& eventId, bool hasNewCalendars);

  LoginCalendarCache _cache;
  ServerAlarm _nextState{Engine::Bind<&LoginCalendarService::ApplyStateRefresh>(this)};
  ServerAlarm _nextEvent{Engine::Bind(this, [this] { RequestEvaluate(); })};
  RequestSchedule _eventRequests;
  // Whether the player has already seen the error that the calendars can't be loaded. Static, because closing that
  // error may restart the game, and `ShouldReportOnce` would show it again after each restart.
  static inline bool _hasShownFailure = false;
  std::set<std::string> _claims;               // keys of the calendars whose claims have no response yet
  std::string _selectedEventKey;               // "" if there is none
  std::optional<std::string> _awaitedEventId;  // the calendar to open after the server's next response
  bool _hasShownAfterInitialization = false;   // whether OfferClaimable has already offered the screen
  Engine::Ref<InventoryService> _inventoryService;
  Engine::Ref<GlobalTimeService> _globalTimeService;
  Engine::Ref<QueueService> _queueService;
};

}  // namespace Quib
