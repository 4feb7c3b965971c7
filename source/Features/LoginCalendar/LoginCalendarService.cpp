#include "source/Features/LoginCalendar/LoginCalendarService.h"

#include "engine/core/Text.h"
#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "protocol/endpoints/engagement.h"
#include "protocol/error_codes.h"
#include "protocol/player_login_calendar.h"
#include "source/Common/Logging/QuibDebug.h"
#include "source/Features/LoginCalendar/LoginCalendarPredictor.h"
#include "source/Features/LoginCalendar/LoginCalendarQueueCommand.h"
#include "source/Features/LoginCalendar/LoginCalendarStates.h"
#include "source/Features/Store/StoreService.h"
#include "source/Game/Catalogue/DataModelUpdated.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Inventory/LevelUpMessage.h"
#include "source/Game/Queue/QueueService.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ClientServices.h"
#include "source/Game/Services/GlobalTimeService.h"

namespace Quib {

using Morvent::MessageRouter;
using Morvent::UIManager;

static const ClientServices::Entry<LoginCalendarService> _entry(8);

LoginCalendarService::LoginCalendarService(ClientServices& parent, Engine::Ref<InventoryService> inventoryService,
                                           Engine::Ref<GlobalTimeService> globalTimeService,
                                           Engine::Ref<QueueService> queueService)
    : IClientSubService(parent),
      _inventoryService(std::move(inventoryService)),
      _globalTimeService(std::move(globalTimeService)),
      _queueService(std::move(queueService)) {}

// ---- Initialization

// The stored calendars are read first: no response can arrive before this.
void LoginCalendarService::AfterInitialize() {
  _cache.Initialize(_globalTimeService->ServerTime());
  MessageRouter::AddListener<DataModelUpdated>(
      Engine::Bind(this, [this](const DataModelUpdated&) { ApplyStateRefresh(); }));
  MessageRouter::AddListener<LevelUpMessage>(
      Engine::Bind(this, [this](const LevelUpMessage&) { ApplyStateRefresh(); }));
}

void LoginCalendarService::EvaluateFirstTime() {
  OfferClaimable();
  PredictNextStateRefresh();
  RequestEvaluate(true);
  ExpectNextEvent();
  OnFirstEvaluateFinished.Raise();
}

// ---- The server's calendars

void LoginCalendarService::RequestEvaluate(bool isUnrestricted, Done finished) {
  Client::TEvaluateLoginCalendarRequest request;
  for (const auto& [eventId, hash] : _cache.GetHashesByEventId()) request.Calendars[eventId] = hash;
  auto handleResponse = [this, finished](const Client::TEvaluateLoginCalendarResponse& response) {
    _hasShownFailure = false;
    _eventRequests.HandleResponse();
    ApplyEvaluation(response);
    finished();
  };
  auto handleFailure = [this, finished](const Client::ErrorResponse& error) {
    const bool isFirstFailure = !std::exchange(_hasShownFailure, true);
    _eventRequests.HandleFailure(_globalTimeService->ServerTime());
    ExpectNextEvent();
    finished();
    // The player sees an error, because the stored calendars may be wrong, which could cost a day.
    if (isFirstFailure) NotifyFailure(EServiceErrorGroup::LoginCalendar, error);
  };
  _eventRequests.HandleRequest(_globalTimeService->ServerTime());
  Call<Client::LoginCalendarEvaluate>(request, {.Priority = RequestQueue::Immediate, .IsUnrestricted = isUnrestricted},
                                      Engine::Bind(this, std::move(handleResponse)),
                                      Engine::Bind(this, std::move(handleFailure)));
}

void LoginCalendarService::ApplyEvaluation(const Client::TEvaluateLoginCalendarResponse& response) {
  _cache.NextEventStartTime = response.NextEventStartTime;
  ExpectNextEvent();
  bool hasNew = false;
  std::map<std::string, Calendar> updated;
  for (const auto& [eventKey, record] : response.Calendars) {
    const Calendar known = _cache.GetCalendarByEventKey(eventKey);
    if (!known) {
      _cache.CreateCalendar(record, eventKey);
      hasNew = true;
    } else if (_claims.contains(eventKey)) {
      continue;  // this response may be older than the claim, whose own response will bring the state
    } else if (_cache.UpdateCalendar(known, record)) {
      updated[eventKey] = known;
    }
  }
  for (const auto& [eventKey, record] : response.CalendarsOnSell) {
    const Calendar known = _cache.GetCalendarByEventKey(eventKey);
    if (!known) {
      _cache.CreateCalendar(record, eventKey);
      hasNew = true;
    } else if (known->IsOnSale && _cache.UpdateCalendar(known, record)) {  // else the player has bought it
      updated[eventKey] = known;
    }
  }
  if (!updated.empty()) OnCalendarInfoUpdated.Raise(updated);

  Calendars unlisted = _cache.GetCalendars();
  std::erase_if(unlisted, [&](const Calendar& calendar) {
    return response.Calendars.contains(calendar->EventKey) || response.CalendarsOnSell.contains(calendar->EventKey);
  });
  Remove(unlisted);
  PredictNextStateRefresh();
  if (hasNew) {
    EnqueueLoginCalendarCommand(true);
    OnNewCalendarReceived.Raise();
  } else {
    OfferClaimable();
  }
  if (const auto eventId = std::exchange(_awaitedEventId, {})) ClearAndEnqueueLoginCalendarCommand(*eventId, hasNew);
}

void LoginCalendarService::UpdateCalendarState(const Client::TLoginCalendarConfigAndState& state,
                                               const std::string& eventKey) {
  const Calendar known = _cache.GetCalendarByEventKey(eventKey);
  if (!known) return;
  const bool hasChanged = _cache.UpdateCalendar(known, state);
  _cache.Persist();
  if (hasChanged) NotifyUpdated(known);
}

void LoginCalendarService::NotifyUpdated(const Calendar& changed) {
  OnCalendarInfoUpdated.Raise({{changed->EventKey, changed}});
}

void LoginCalendarService::Remove(const Calendars& calendars) {
  for (const Calendar& calendar : calendars) _cache.Delete(calendar);
  if (!calendars.empty()) OnCalendarsRemoved.Raise();
}

// ---- Passing days

void LoginCalendarService::ApplyStateRefresh() {
  PredictNextStateRefresh();
  RequestEvaluate();
}

// When the calendar's state will next change by itself; 0: never.
static int64_t NextChange(const LoginCalendarInfo& calendar, int64_t now) {
  if (calendar.IsInfinite() || calendar.IsOnSale) return 0;
  if (calendar.IsCompleted() && !calendar.IsResettable) return calendar.EndDate;
  return calendar.IsCurrentPrizeClaimed(now) ? calendar.NextClaimReleaseDate : calendar.LimitClaimDate();
}

void LoginCalendarService::PredictNextStateRefresh() {
  const int64_t now = _globalTimeService->ServerTime();
  int64_t next = INT64_MAX;
  Calendars ended;
  for (const Calendar& calendar : _cache.GetCalendars()) {
    if (LoginCalendarPredictor::PredictCurrentState(*calendar, now) == EPredictionResult::MustBeRemoved) {
      ended.push_back(calendar);
    } else if (const int64_t change = NextChange(*calendar, now); change > now) {
      next = std::min(next, change);
    }
  }
  _nextState.Clear();
  if (next < INT64_MAX) _nextState.Set(next);
  for (const Calendar& calendar : ended) {
    if (calendar->EventKey == _selectedEventKey) {
      UIManager::Instance().ChangeState(LoginCalendarStates::CALENDAR_EXPIRED_POPUP, calendar);
    }
  }
  Remove(ended);
  _cache.Persist();
}

// The server may announce a calendar that has just begun, or begin it late: then the calendars are requested again.
void LoginCalendarService::ExpectNextEvent() {
  const int64_t next = _eventRequests.NextFor(_cache.NextEventStartTime);
  next == RequestSchedule::Never ? _nextEvent.Clear() : _nextEvent.Set(next);
}

// ---- Claims

void LoginCalendarService::RequestClaim(const std::string& eventKey) {
  const Calendar calendar = _cache.GetCalendarByEventKey(eventKey);
  if (!calendar) {
    return QuibDebug::LogError("Could not claim calendar rewards: This calendar doesn't exist (EventKey=" + eventKey +
                               ")");
  }
  const int64_t now = _globalTimeService->ServerTime();
  const auto* drop = calendar->GetDropAt(std::min<int32_t>(calendar->LastClaimIndex, calendar->NumberOfDays() - 1));
  if (!drop || calendar->IsOnSale || calendar->IsCurrentPrizeClaimed(now) || !_claims.insert(eventKey).second) return;

  Client::TClaimLoginCalendarRequest request;
  request.EventId = calendar->EventId;
  request.ClaimIndex = calendar->CurrentClaimIndex();
  auto handleResponse = [this, eventKey](const Client::TClaimLoginCalendarResponse& response) {
    _claims.erase(eventKey);
    UpdateCalendarState(*response.CalendarState, eventKey);
  };
  auto handleFailure = [this, before = *calendar, drop = *drop](const Client::ErrorResponse& error) {
    RollBack(before, drop, error);
  };
  _inventoryService->AddItem(drop->ItemId, drop->Amount);
  LoginCalendarPredictor::PredictClaim(*calendar, now);
  _cache.Persist();
  NotifyUpdated(calendar);
  Call<Client::LoginCalendarClaim>(request, {.AfterLostResponse = CallRules::FailThenReload},
                                   Engine::Bind(this, std::move(handleResponse)),
                                   Engine::Bind(this, std::move(handleFailure)));
}

// If the response was lost, the server may still have given the reward, so the item is loaded again.
void LoginCalendarService::RollBack(const LoginCalendarInfo& before, const LoginCalendarDropInfo& drop,
                                    const Client::ErrorResponse& error) {
  _claims.erase(before.EventKey);
  _inventoryService->AddItem(drop.ItemId, -drop.Amount);
  _inventoryService->RefreshItemByUniqueId({drop.ItemId});
  const Calendar calendar = _cache.GetCalendarByEventKey(before.EventKey);
  if (error.Refuses(Client::TECustomErrorType::LOGIN_CALENDAR_EVENT_EXPIRED)) {
    if (calendar) _cache.Delete(calendar);
    UIManager::Instance().ChangeState(LoginCalendarStates::CALENDAR_EXPIRED_POPUP,
                                      calendar ? calendar : std::make_shared<LoginCalendarInfo>(before));
    PredictNextStateRefresh();
    return OnExpiredCalendarClaimError.Raise();
  }
  if (calendar) {
    calendar->LastClaimIndex = before.LastClaimIndex;
    calendar->NextClaimReleaseDate = before.NextClaimReleaseDate;
    NotifyUpdated(calendar);
  }
  ApplyStateRefresh();
  NotifyFailure(EServiceErrorGroup::LoginCalendar, error);
}

// ---- What screens show

LoginCalendarService::Calendars LoginCalendarService::GetCalendars() const {
  const auto stores = _parent.Get<StoreService>();
  Calendars calendars = _cache.GetCalendars();
  std::erase_if(calendars, [&](const Calendar& calendar) {
    return calendar->IsOnSale && !(stores && stores->GetStoreProductById(calendar->StoreProductId));
  });
  return calendars;
}
bool LoginCalendarService::HasCalendarOf(const std::string& eventId) const {
  return std::ranges::any_of(GetCalendars(), [&](const Calendar& calendar) {
    return eventId.empty() || Engine::CompareText(calendar->EventId, eventId, true) == 0;
  });
}
bool LoginCalendarService::HasCalendarsWithClaimableRewards() const {
  return _cache.HasCalendarsWithClaimableRewards(_globalTimeService->ServerTime());
}
bool LoginCalendarService::HasClaimableOrBuyableCalendars() const {
  return _cache.HasClaimableOrBuyableCalendars(_globalTimeService->ServerTime());
}

void LoginCalendarService::SelectCalendar(const std::string& eventKey) {
  const Calendar calendar = _cache.GetCalendarByEventKey(eventKey);
  if (!calendar || std::exchange(_selectedEventKey, eventKey) == eventKey) return;
  OnCalendarSelected.Raise(calendar);
}
void LoginCalendarService::UnselectCalendar() {
  _selectedEventKey.clear();
  OnCalendarUnselected.Raise();
}
void LoginCalendarService::MarkSeenFeedbackAnimation(const Calendar& calendar) {
  calendar->HasPlayedFeedbackAnimationOnce = true;
  _cache.Persist();
}

// ---- Opening the screen once the player is at home

void LoginCalendarService::OfferClaimable() {
  if (_hasShownAfterInitialization || !HasCalendarsWithClaimableRewards()) return;
  _hasShownAfterInitialization = true;
  EnqueueLoginCalendarCommand(false);
}

void LoginCalendarService::EnqueueLoginCalendarCommand(bool hasNewCalendars) {
  if (UIManagerUtils::IsAtUIState(UIStateConstants::LOGIN_CALENDAR)) return;
  if (_queueService->QueueContainsCommand<LoginCalendarQueueCommand>()) return;
  _queueService->Enqueue(
      std::make_shared<LoginCalendarQueueCommand>(hasNewCalendars, *this, EQueuePriority::UIState_LoginCalendar));
}

void LoginCalendarService::ScheduleClearAndEnqueueLoginCalendarCommand(const std::string& eventId) {
  if (GetCalendars().empty()) {
    _awaitedEventId = eventId;
  } else {
    ClearAndEnqueueLoginCalendarCommand(eventId, false);
  }
}

void LoginCalendarService::ClearAndEnqueueLoginCalendarCommand(const std::string& eventId, bool hasNewCalendars) {
  _queueService->RemoveAllCommandsOfType<LoginCalendarQueueCommand>();
  _queueService->Enqueue(std::make_shared<LoginCalendarQueueCommand>(hasNewCalendars, *this,
                                                                     EQueuePriority::UIState_LoginCalendar, eventId));
}

}  // namespace Quib
