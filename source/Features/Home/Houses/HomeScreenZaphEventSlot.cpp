#include "source/Features/Home/Houses/HomeScreenZaphEventSlot.h"

#include "framework/Messaging/MessageRouter.h"
#include "source/Features/Home/Houses/HomeScreenZaphEventItem.h"
#include "source/Features/Home/Town/HomeScreenItemLoader.h"
#include "source/Features/Leaderboards/EventLeaderboardFacade.h"
#include "source/Features/Zaph/ZaphBadges.h"
#include "source/Features/Zaph/ZaphEventFacade.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Inventory/InventoryMessages.h"
#include "source/Game/Inventory/Items/PlayerItem.h"
#include "source/Game/Queue/QueueService.h"
#include "source/Game/Screens/TutorialStatus.h"
#include "source/Game/Services/GlobalTimeFacade.h"

namespace Quib {

using Morvent::MessageRouter;
using State = EZaphEventState;

DESCRIBE(HomeScreenZaphEventSlot, BaseHomeScreenUnlockableSlot, ZaphEnergyCosts, _charginUpMessageBox);

EPlayerItemType HomeScreenZaphEventSlot::GetUnlockerType() const { return EPlayerItemType::ZaphAllianceUnlocker; }
PlayerFeatureType HomeScreenZaphEventSlot::GetFeatureType() const { return PlayerFeatureType::ZaphAlliance; }

void HomeScreenZaphEventSlot::OnSceneStart() {
  BaseHomeScreenUnlockableSlot::OnSceneStart();
  _zaphFacade = The<ZaphEventFacade>();
}

// ---- The events, while the home screen is open

void HomeScreenZaphEventSlot::OnEnterHomeScreen() {
  BaseHomeScreenUnlockableSlot::OnEnterHomeScreen();
  _atHomeScreen = true;
  _zaphFacade->OnZaphEventListUpdated.Add(Engine::Bind<&HomeScreenZaphEventSlot::OnZaphEventListUpdated>(this));
  _zaphFacade->OnZaphBattleAchievementsStatusUpdated.Add(
      Engine::Bind<&HomeScreenZaphEventSlot::HandleAchievements>(this));
  The<EventLeaderboardFacade>()->OnEventListHasChanged().Add(
      Engine::Bind<&HomeScreenZaphEventSlot::HandleStandings>(this));
  MessageRouter::AddListener<EnergyCacheReadyMessage>(Engine::Bind<&HomeScreenZaphEventSlot::HandleEnergies>(this));
  UpdateActiveEventList();
}
void HomeScreenZaphEventSlot::OnBeforeLeaveHomeScreen() {
  BaseHomeScreenUnlockableSlot::OnBeforeLeaveHomeScreen();
  _atHomeScreen = false;
  _nextChange.Clear();
  _timer.Clear();
  MessageRouter::RemoveListener<EnergyCacheReadyMessage>(Engine::Bind<&HomeScreenZaphEventSlot::HandleEnergies>(this));
  if (const auto standings = The<EventLeaderboardFacade>()) {
    standings->OnEventListHasChanged().Remove(Engine::Bind<&HomeScreenZaphEventSlot::HandleStandings>(this));
  }
  if (!_zaphFacade) return;
  _zaphFacade->OnZaphEventListUpdated.Remove(Engine::Bind<&HomeScreenZaphEventSlot::OnZaphEventListUpdated>(this));
  _zaphFacade->OnZaphBattleAchievementsStatusUpdated.Remove(
      Engine::Bind<&HomeScreenZaphEventSlot::HandleAchievements>(this));
}

void HomeScreenZaphEventSlot::UpdateActiveEventList() {
  if (!IsUnlocked()) return;
  _zaphFacade->GetZaphEvents(Engine::Bind<&HomeScreenZaphEventSlot::OnZaphEventListUpdated>(this),
                             /*ignoreCache=*/false);
}

void HomeScreenZaphEventSlot::OnZaphEventListUpdated(const Events& events) {
  if (!_atHomeScreen || !IsUnlocked()) return;  // the player may have left before the response
  const int64_t now = The<GlobalTimeFacade>()->ServerTime();
  _zaphEvents = GetActiveZaphEvents(events, now);
  _homeScreenEvent = _zaphFacade->SelectActiveEventByPriority(events);
  const int64_t nextChange = GetNextChange(events, now);
  _nextChange.Clear();
  if (nextChange > 0) _nextChange.Set(nextChange);

  OverrideModel();
  UpdateEventState();
  _zaphFacade->TryRefreshAllEventsAchievementsStatus();
  UpdateNotificationBadge();
  UpdateEnergyCosts();
}
void HomeScreenZaphEventSlot::UpdateEnergyCosts() {
  static constexpr size_t MAX_ENERGY_COST_ITEMS = 2;
  std::vector<std::string> energies;
  for (const Event& event : _zaphEvents) energies.push_back(event->GameEnergyId);
  ZaphEnergyCosts = GameItemIconCount::FindDistinct(energies, MAX_ENERGY_COST_ITEMS);
}

HomeScreenZaphEventSlot::Events HomeScreenZaphEventSlot::GetActiveZaphEvents(const Events& allEvents,
                                                                             int64_t serverTime) {
  static constexpr size_t MAX_EVENTS = 4;
  Events active;
  for (const Event& event : allEvents) {
    const State state = event->GetZaphEventState(serverTime);
    if (state != State::Idle && state != State::Ended && active.size() < MAX_EVENTS) active.push_back(event);
  }
  return active;
}
int64_t HomeScreenZaphEventSlot::GetNextChange(const Events& allEvents, int64_t serverTime) {
  int64_t next = 0;
  for (const Event& event : allEvents) {
    for (const int64_t date : {event->ComingSoonEndDate, event->StartDate, event->EndDate}) {
      if (date > serverTime && (next == 0 || date < next)) next = date;
    }
  }
  return next;
}

// ---- The event that is shown

// The event's model may still have to be loaded. Until then no item can show the event.
void HomeScreenZaphEventSlot::OverrideModel() {
  const auto preloader = The<HomeScreenAssetPreloader>();
  const std::string before = preloader->GetPathForHomeScreenItem(EHomeScreenItemType::ZaphEvent);
  Owner().Require<OverridableHomeScreenItemLoader>().OverrideCurrentObject(
      _homeScreenEvent ? _homeScreenEvent->HomeScreenAssetPath : "");
  if (preloader->GetPathForHomeScreenItem(EHomeScreenItemType::ZaphEvent) != before) _zaphEventItem = nullptr;
}
void HomeScreenZaphEventSlot::OnModelInstantiated(Engine::SceneObject& newObject) {
  BaseHomeScreenUnlockableSlot::OnModelInstantiated(newObject);
  _zaphEventItem = newObject.Find<HomeScreenZaphEventItem>();
  UpdateItemState();
}

void HomeScreenZaphEventSlot::UpdateEventState() {
  _currentState = _homeScreenEvent ? _zaphFacade->GetState(*_homeScreenEvent) : State::Idle;
  UpdateItemState();
  _timer.Clear();
  TimerActive = _currentState == State::Active && _homeScreenEvent->EndDate > 0;
  if (TimerActive) _timer.Set(_homeScreenEvent->EndDate);
}

void HomeScreenZaphEventSlot::UpdateItemState() {
  if (!_zaphEventItem) return;
  _zaphEventItem->UpdateEventState(_homeScreenEvent, _currentState);
  if (_currentState == State::Activation && _atHomeScreen) ShowBeginning();
}

// The leading alliances may be known later than the event.
void HomeScreenZaphEventSlot::HandleStandings() {
  if (_zaphEventItem && _homeScreenEvent) _zaphEventItem->RequestTopThree(*_homeScreenEvent);
}

void HomeScreenZaphEventSlot::ShowBeginning() {
  static constexpr int32_t MAX_ACTIVATION_TRIES = 2;
  if (!TutorialStatus::IsCompleted()) return;  // the tutorial moves the camera
  if (_beginning == _homeScreenEvent) return;  // a second message would end the first movement too early
  if (!The<QueueService>()->IsEmpty() && _activationTries++ < MAX_ACTIVATION_TRIES) return;
  _activationTries = 0;
  _beginning = _homeScreenEvent;
  CentralizeCameraOnObject(Engine::Bind(this, [this, event = _homeScreenEvent] {
    if (_beginning == event) _beginning = nullptr;
    event->SetAsLastActiveEvent();
    if (event == _homeScreenEvent) UpdateEventState();
  }));
}

// ---- Badge and tap

void HomeScreenZaphEventSlot::UpdateNotificationBadge() {
  auto& badges = NotificationBadgeManager::Instance();
  const int32_t claimable =
      IsUnlocked() ? badges.GetNotificationValue<ZaphAchievementsRootNotificationBadgeNode>("") : 0;
  // Without an event there is nothing new to see.
  const bool showsNews = IsUnlocked() && claimable == 0 && _homeScreenEvent;
  SetCheckmarkNotificationBadgeValue(claimable);
  SetSingleNotificationBadgeValue(showsNews ? badges.GetNotificationValue<ZaphEventRootNotificationBadgeNode>("") : 0,
                                  true);
}

void HomeScreenZaphEventSlot::Open() {
  if (!_homeScreenEvent) {
    if (!_zaphFacade->CheckClaimableLeaderboards()) _charginUpMessageBox.ShowMessageBox();
    return;
  }
  if (_zaphEvents.size() > 1) return _zaphFacade->OpenZaphHub();
  _zaphFacade->OpenZaphEvent(_homeScreenEvent);
}

}  // namespace Quib
