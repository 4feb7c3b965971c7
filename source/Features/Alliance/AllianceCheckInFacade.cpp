#include "source/Features/Alliance/AllianceCheckInFacade.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"
#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "protocol/alliance_check_in.h"
#include "source/Features/Alliance/AllianceCheckInService.h"
#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Features/Alliance/AllianceStates.h"
#include "source/Game/Analytics/AnalyticsManager.h"
#include "source/Game/Inventory/LevelUpMessage.h"
#include "source/Game/Screens/UILayerConstants.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/InitializeInventoryFacade.h"

namespace Quib {

using Morvent::MessageRouter;
using Morvent::UIManager;
using State = EAllianceCheckInState;

static const InitializeInventoryFacade::Entry<AllianceCheckInFacade> _entry(56);

AllianceCheckInFacade::AllianceCheckInFacade(Engine::Ref<AllianceCheckInService> allianceCheckInService,
                                             Engine::Ref<AllianceFacade> allianceFacade,
                                             Engine::Ref<GlobalTimeFacade> globalTimeFacade)
    : _allianceCheckInService(std::move(allianceCheckInService)),
      _allianceFacade(std::move(allianceFacade)),
      _globalTimeFacade(std::move(globalTimeFacade)) {
  MessageRouter::AddListener<LevelUpMessage>(Engine::Bind<&AllianceCheckInFacade::HandleLevelUp>(this));
  _allianceFacade->OnAllianceChanged.Add(Engine::Bind<&AllianceCheckInFacade::HandleAllianceChanged>(this));
  UIManager::Instance().OnBeforeViewStateChange.Add(Engine::Bind<&AllianceCheckInFacade::HandleViewState>(this));
}

// ---- The list of events

const AllianceCheckInFacade::Events& AllianceCheckInFacade::GetCheckInEvents(bool forceGet) {
  if (_allianceFacade->IsPlayerInAlliance() && (forceGet || !IsTooEarly())) RequestEvents();
  return _events;
}

bool AllianceCheckInFacade::IsTooEarly() const {
  static constexpr double GET_EVENTS_IN_HUB_DELAY = 30;
  if (_listCalls.IsPending()) return true;
  const bool hasAnyEnded = std::ranges::any_of(
      _events, [now = _globalTimeFacade->ServerTime()](const Event& event) { return event->EndDate < now; });
  return !hasAnyEnded && _lastGetCheckInEvents &&
         Engine::Time::Now() - *_lastGetCheckInEvents < GET_EVENTS_IN_HUB_DELAY;
}

void AllianceCheckInFacade::RequestEvents() {
  _lastGetCheckInEvents = Engine::Time::Now();
  _requestedAt = _globalTimeFacade->ServerTime();
  const auto mark = _listCalls.Begin();
  auto handleEvents = [this, mark](const AllianceCheckInService::Events& records) {
    if (!_allianceFacade->IsPlayerInAlliance()) return;  // the player has left the alliance meanwhile
    Events events;
    for (const auto& record : records) {
      const Event& event = events.emplace_back(std::make_shared<AllianceCheckInEventInfo>(record));
      const Event old = _claims.IsPending(event->Id) ? Find(event->Id) : nullptr;
      if (old) event->UpdateState(old->AllianceCheckInState);  // the response may not include the pending claim
    }
    SetEvents(std::move(events), true);
  };
  _allianceCheckInService->GetCheckInEvents(Engine::Bind(this, std::move(handleEvents)), [mark] {});
}

void AllianceCheckInFacade::SetEvents(Events events, bool isKnown) {
  _events = std::move(events);
  _isKnown = isKnown;
  OnEventsUpdated.Raise(_events);
}
AllianceCheckInFacade::Event AllianceCheckInFacade::Find(const std::string& eventId) const {
  const auto found = std::ranges::find_if(_events, [&](const Event& event) { return event->Id == eventId; });
  return found == _events.end() ? nullptr : *found;
}

void AllianceCheckInFacade::HandleAllianceChanged(EAllianceChangeType change) {
  switch (change) {
    case EAllianceChangeType::Created:
    case EAllianceChangeType::Joined:
      GetCheckInEvents(true);
      break;
    case EAllianceChangeType::LeaveOrDisband:
    case EAllianceChangeType::Kicked:
      SetEvents({}, false);
      break;
    default:
      break;
  }
}

void AllianceCheckInFacade::HandleViewState(const std::string& previous, const std::string& next, int32_t layer,
                                            const Engine::Any&) {
  if (next != UIStateConstants::ALLIANCE_JOINED_ACTIVITIES || layer != 0 || !_isKnown) return;
  std::vector<AllianceCheckIn> shown;
  for (const Event& event : _events) shown.push_back(event->ForAnalytics());
  AnalyticsManager::TrackAllianceCheckInHub(previous, shown);
}

// ---- The state of an event

void AllianceCheckInFacade::RequestEventState(const std::string& eventId) {
  auto updateState = [this, eventId](const Client::TAllianceCheckInEventState& state) {
    if (!_claims.IsPending(eventId)) UpdateAllianceCheckInState(eventId, state);
  };
  _allianceCheckInService->GetCheckInEventState(eventId, Engine::Bind(this, updateState), {});
}

// Looks the event up by its id: a newer list may have replaced its object since the call.
void AllianceCheckInFacade::UpdateAllianceCheckInState(const std::string& eventId,
                                                       const Client::TAllianceCheckInEventState& state) {
  const Event event = Find(eventId);
  if (!event) return;
  event->UpdateState(AllianceCheckInState(state));
  OnEventStateUpdated.Raise(event);
}

void AllianceCheckInFacade::ClaimOrCheckIn(const std::string& eventId,
                                           const Engine::Callback<void(const GIItemDropEntity::List&)>& predicted) {
  const Event event = Find(eventId);
  const auto mark = event ? _claims.Begin(eventId) : PendingCalls::Mark();
  if (!mark) return;
  auto updateState = [this, mark, eventId](const Client::TAllianceCheckInEventState& state) {
    UpdateAllianceCheckInState(eventId, state);
  };
  auto handleFailure = [this, mark, eventId] {
    OnClaimOrCheckInError.Raise();
    RequestEventState(eventId);
  };
  _allianceCheckInService->RequestClaimOrCheckIn(eventId, Engine::Bind(this, updateState),
                                                 Engine::Bind(this, handleFailure));
  predicted(event->PredictClaimOrCheckIn());
  OnEventStateUpdated.Raise(event);
}

// ---- The popup

void AllianceCheckInFacade::OpenAllianceCheckInEventInfoPopup(const Event& event, const std::string& currentUiState) {
  if (!event || event->EndDate < _globalTimeFacade->ServerTime()) return;
  _currentEvent = event;
  UIManager::Instance().ChangeState(AllianceStates::ALLIANCE_CHECK_IN_POPUP, event);
  AnalyticsManager::TrackAllianceCheckInPopup(currentUiState, event->ForAnalytics());
}

void AllianceCheckInFacade::CloseAllianceCheckInPopup() {
  if (!_currentEvent || !UIManagerUtils::IsAtUIState(AllianceStates::ALLIANCE_CHECK_IN_POPUP)) return;
  const Event event = std::exchange(_currentEvent, nullptr);
  if (event->CanUpdateState()) RequestEventState(event->Id);
  UIManager::Instance().DisableLayer(UILayerConstants::ALLIANCE_CHECK_IN_POPUP);
}

// ---- For the home screen

// Returns 0 if the time of a change has come since the last request, so that the data is outdated. Rounds up, or the
// next request would come too early.
int32_t AllianceCheckInFacade::GetShortestEventOrStateRefreshTime() const {
  if (!_allianceFacade->IsPlayerInAlliance()) return -1;  // the player may have left it on another device
  int64_t next = 0;
  for (const Event& event : _events) {
    for (const int64_t time : {event->EndDate, event->AllianceCheckInState.NextClaimTimestamp}) {
      if (time > _requestedAt && (next == 0 || time < next)) next = time;
    }
  }
  return next == 0 ? -1 : int32_t(std::ceil(_globalTimeFacade->GetDifferenceInSeconds(next)));
}

void AllianceCheckInFacade::CheckEventStates(const Engine::Callback<void()>& claimFound,
                                             const Engine::Callback<void()>& checkInFound) const {
  for (const Event& event : _events) {
    const State state = event->AllianceCheckInState.CurrentAllianceCheckInState();
    if (state == State::ClaimAndCheckIn || state == State::Claim) claimFound();
    if (state == State::CheckIn) checkInFound();
  }
}

std::string AllianceCheckInFacade::GetAnalyticsBadgeValue() const {
  std::string value = AllianceCheckIn::None;
  if (!_allianceFacade->IsPlayerInAlliance()) return value;
  CheckEventStates([&value] { value = AllianceCheckIn::Claim; },
                   [&value] {
                     if (value == AllianceCheckIn::None) value = AllianceCheckIn::CheckIn;
                   });
  return value;
}

}  // namespace Quib
