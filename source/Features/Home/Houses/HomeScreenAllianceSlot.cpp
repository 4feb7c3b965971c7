#include "source/Features/Home/Houses/HomeScreenAllianceSlot.h"

#include "framework/Messaging/MessageRouter.h"
#include "source/Features/Alliance/AllianceBadges.h"
#include "source/Features/Alliance/AllianceCheckInFacade.h"
#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Features/Alliance/AllianceMessages.h"
#include "source/Features/Alliance/PlayerItemAllianceEvent.h"
#include "source/Features/LiveOps/LiveOpsMessages.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Services/GlobalTimeFacade.h"

namespace Quib {

using Morvent::MessageRouter;

DESCRIBE(HomeScreenAllianceSlot, BaseHomeScreenUnlockableSlot, AllianceEventLabel, NotificationBadgeReady);

EPlayerItemType HomeScreenAllianceSlot::GetUnlockerType() const { return EPlayerItemType::AllianceUnlocker; }
PlayerFeatureType HomeScreenAllianceSlot::GetFeatureType() const { return PlayerFeatureType::Alliance; }
void HomeScreenAllianceSlot::Open() { _allianceFacade->OpenAllianceUI(); }

void HomeScreenAllianceSlot::OnSceneStart() {
  BaseHomeScreenUnlockableSlot::OnSceneStart();
  _allianceFacade = The<AllianceFacade>();
  _allianceCheckInFacade = The<AllianceCheckInFacade>();
}

// ---- Listening, only while the home screen is open

void HomeScreenAllianceSlot::OnEnterHomeScreen() {
  MessageRouter::AddListener<AllianceUpdatedMessage>(Engine::Bind<&HomeScreenAllianceSlot::HandleAlliance>(this));
  MessageRouter::AddListener<LiveOpsEventsUpdatedMessage>(Engine::Bind<&HomeScreenAllianceSlot::HandleLiveOps>(this));
  _allianceCheckInFacade->OnEventsUpdated.Add(Engine::Bind<&HomeScreenAllianceSlot::HandleCheckIn>(this));
  BaseHomeScreenUnlockableSlot::OnEnterHomeScreen();
  _allianceCheckInFacade->GetCheckInEvents(false);
  Update();
}
void HomeScreenAllianceSlot::OnBeforeLeaveHomeScreen() {
  BaseHomeScreenUnlockableSlot::OnBeforeLeaveHomeScreen();
  _timer.Clear();
  _checkInRefresh.Clear();
  MessageRouter::RemoveListener<AllianceUpdatedMessage>(Engine::Bind<&HomeScreenAllianceSlot::HandleAlliance>(this));
  MessageRouter::RemoveListener<LiveOpsEventsUpdatedMessage>(
      Engine::Bind<&HomeScreenAllianceSlot::HandleLiveOps>(this));
  if (!_allianceCheckInFacade) return;
  _allianceCheckInFacade->OnEventsUpdated.Remove(Engine::Bind<&HomeScreenAllianceSlot::HandleCheckIn>(this));
}

void HomeScreenAllianceSlot::HandleLiveOps(const LiveOpsEventsUpdatedMessage& message) {
  if (message.HasFlag(EUpdateEventFlag::Alliance)) Update();
}

void HomeScreenAllianceSlot::Update() {
  UpdateTimer();
  UpdateNotificationBadge();
}

// ---- The countdown: to the end of the alliance's event, or else to the next time to check in

int64_t HomeScreenAllianceSlot::GetEventEnd() const {
  const auto events = _allianceFacade->GetPlayerAllianceEvents();
  if (events.empty() || events[0]->GetCurrentState() != ELiveOpsEventState::Started) return 0;
  const int64_t end = events[0]->GetDateToChangeState();
  return end > The<GlobalTimeFacade>()->ServerTime() ? end : 0;
}

void HomeScreenAllianceSlot::UpdateTimer() {
  const int64_t eventEnd = IsUnlocked() ? GetEventEnd() : 0;
  const int32_t refreshTime = IsUnlocked() ? _allianceCheckInFacade->GetShortestEventOrStateRefreshTime() : -1;
  const int64_t refresh = The<GlobalTimeFacade>()->ServerTime() + 1000 * int64_t(refreshTime);
  AllianceEventLabel = eventEnd > 0;
  TimerActive = eventEnd > 0 || refreshTime >= 0;
  _timer.Clear();
  if (TimerActive) _timer.Set(eventEnd > 0 ? eventEnd : refresh);
  _checkInRefresh.Clear();
  if (refreshTime >= 0) _checkInRefresh.Set(refresh);
}
// Only for the end of an event: at the time to check in, `_checkInRefresh` is due in the same frame, and Update would
// clear it.
void HomeScreenAllianceSlot::HandleTimer() {
  if (AllianceEventLabel) Update();
}
void HomeScreenAllianceSlot::RequestCheckInEvents() {
  _allianceCheckInFacade->GetCheckInEvents(true);
  UpdateTimer();  // sets the next time, in case no response arrives
}

// ---- Its badge

void HomeScreenAllianceSlot::UpdateNotificationBadge() {
  int32_t count = 0;
  bool hasClaimPending = false;
  if (IsUnlocked() && _allianceFacade->IsPlayerInAlliance()) {
    count = NotificationBadgeManager::Instance().GetNotificationValue<AllianceNotificationBadgeNode>("");
    _allianceCheckInFacade->CheckEventStates(
        [&] {
          ++count;
          hasClaimPending = true;
        },
        [&] { ++count; });
  }
  NotificationBadgeReady = hasClaimPending;
  SetSingleNotificationBadgeValue(count, true);
}

}  // namespace Quib
