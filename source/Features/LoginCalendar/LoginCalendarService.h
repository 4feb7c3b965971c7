#pragma once

#include "source/Features/LoginCalendar/LoginCalendarCache.h"
#include "source/Game/Services/IClientSubService.h"
#include "source/Game/Services/ServerAlarm.h"

namespace Quib {

namespace Client {
struct TEvaluateLoginCalendarResponse;
}
class GlobalTimeService;
class InventoryService;
class QueueService;

// The calendars that reward a player for coming back. Days pass and are claimed here at once; the server has the last word.
class LoginCalendarService : public IClientSubService {
 public:
  using Calendar = LoginCalendarCache::Calendar;
  using Calendars = LoginCalendarCache::Calendars;
  using Done = Engine::Callback<void()>;

  LoginCalendarService(ClientServices& parent, Engine::Ref<InventoryService> inventoryService,
                       Engine::Ref<GlobalTimeService> globalTimeService, Engine::Ref<QueueService> queueService);
  void Initialize() override { Status = EStatus::Ready; }
  void AfterInitialize() override;
  void EvaluateFirstTime();  // once the player's events are known

  Engine::Event<const Calendar&> OnCalendarSelected;
  Engine::Event<> OnCalendarUnselected, OnNewCalendarReceived, OnCalendarsRemoved, OnExpiredCalendarClaimError,
      OnFirstEvaluateFinished;
  Engine::Event<const std::map<std::string, Calendar>&> OnCalendarInfoUpdated;  // the calendars that have changed

  Calendars GetCalendars() const;  // that the player has or could buy
  bool HasEventKey(const std::string& eventKey) const { return _cache.GetCalendarByEventKey(eventKey) != nullptr; }
  bool HasCalendarsWithClaimableRewards() const;
  bool HasClaimableOrBuyableCalendars() const;

  void RequestEvaluate(bool isUnrestricted = false, Done finished = {});  // `finished` is called in any case
  void ApplyStateRefresh();                                               // the server may have others
  void PredictNextStateRefresh();                                         // without asking it
  void RequestClaim(const std::string& eventKey);                         // the day that is due
  void UpdateCalendarState(const Client::TLoginCalendarConfigAndState& state, const std::string& eventKey);

  void SelectCalendar(const std::string& eventKey);
  void UnselectCalendar();
  // Opens that event's calendar at the home screen, in the place of whatever calendar waits there.
  void ScheduleClearAndEnqueueLoginCalendarCommand(const std::string& eventId);
  void MarkSeenFeedbackAnimation(const Calendar& calendar);

 private:
  void TakeEvaluation(const Client::TEvaluateLoginCalendarResponse& answer);
  void TellOf(const Calendar& changed);
  void Remove(const Calendars& gone);
  void ExpectNextEvent();

  void TellFailure(const Client::ErrorResponse& error);
  void TakeBack(const LoginCalendarInfo& before, const LoginCalendarDropInfo& drop, const Client::ErrorResponse& error);

  void OfferClaimable();
  void EnqueueLoginCalendarCommand(bool hasNewCalendars);
  void ClearAndEnqueueLoginCalendarCommand(const std::string& eventId);

  LoginCalendarCache _cache;
  ServerAlarm _nextState{Engine::Bind<&LoginCalendarService::ApplyStateRefresh>(this)};
  ServerAlarm _nextEvent{Engine::Bind(this, [this] { RequestEvaluate(); })};
  // To the player: the server doesn't tell of his calendars. It outlives the service, since the notice begins the game
  // anew; else the next start would bring the same notice, without end.
  static inline bool _isFailureKnown = false;
  std::set<std::string> _claims;               // the keys of calendars that wait for the server's answer
  std::string _selectedEventKey;               // "": none
  std::optional<std::string> _awaitedEventId;  // to be opened once the first evaluation is over
  bool _hasShownAfterInitialization = false;   // the screen, since there was something to claim
  Engine::Ref<InventoryService> _inventoryService;
  Engine::Ref<GlobalTimeService> _globalTimeService;
  Engine::Ref<QueueService> _queueService;
};

}  // namespace Quib
