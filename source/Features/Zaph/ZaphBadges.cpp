#include "source/Features/Zaph/ZaphBadges.h"

#include "source/Features/Zaph/ZaphEventFacade.h"
#include "source/Features/Zaph/ZaphEventInfo.h"
#include "source/Game/Badges/HomeScreenNotificationBadgeNode.h"
#include "source/Game/Badges/NotificationBadgeManager.h"

namespace Quib {

using Events = ZaphEventRootNotificationBadgeNode;
using Event = ZaphEventNotificationBadgeNode;
using Achievements = ZaphAchievementsRootNotificationBadgeNode;
using OfEvent = ZaphAchievementsNotificationBadgeNode;

static const NotificationBadgeManager::Entry<Events, HomeScreenNotificationBadgeNode> _events(4);
static const NotificationBadgeManager::Entry<Achievements, HomeScreenNotificationBadgeNode> _achievements(11);

static const auto _countAnew = [](const auto&) { NotificationBadgeManager::Instance().SetDirty(); };

static bool IsRunning(const ZaphEventFacade& facade, const std::string& eventId) {
  const auto event = facade.GetEventById(eventId);
  return event && event->State == ELiveOpsEventState::Started;
}

// ---- Events

Events::ZaphEventRootNotificationBadgeNode(Engine::Ref<ZaphEventFacade> zaphEventFacade)
    : SeenBadgesNode(EPersistentDataKey::ZaphEventBadgeData), _zaphEventFacade(std::move(zaphEventFacade)) {
  if (!_zaphEventFacade) return;
  _zaphEventFacade->OnZaphEventListUpdated.Add(Engine::Bind(this, _countAnew));
  _zaphEventFacade->OnZaphEventStateUpdated.Add(Engine::Bind(this, _countAnew));
  _zaphEventFacade->GetZaphEvents(Engine::Bind(this, _countAnew), false);
}

// Each keeps its badge, so that one which was seen stays out as long as the game runs.
void Events::UpdateNode(const InventoryItemsMessage&) {
  if (!_zaphEventFacade) return;
  RemoveChildren([this](const auto& badge) { return !IsRunning(*_zaphEventFacade, badge.NodeId()); });
  for (const auto& event : _zaphEventFacade->GetCachedEvents()) {
    if (event->State != ELiveOpsEventState::Started || HasChild(event->Id)) continue;
    AddChild(Engine::MakeOwned<Event>(event->Id, !WasSeen(event->Id)));
  }
}

// ---- Achievements

Achievements::ZaphAchievementsRootNotificationBadgeNode(Engine::Ref<ZaphEventFacade> zaphEventFacade)
    : _zaphEventFacade(std::move(zaphEventFacade)) {
  if (!_zaphEventFacade) return;
  _zaphEventFacade->OnZaphBattleAchievementsStatusUpdated.Add(Engine::Bind(this, _countAnew));
  _zaphEventFacade->OnAchievementClaimed.Add(Engine::Bind(this, _countAnew));
}

void Achievements::UpdateNode(const InventoryItemsMessage&) {
  if (!_zaphEventFacade) return;
  RemoveChildren([this](const auto& badge) { return !IsRunning(*_zaphEventFacade, badge.NodeId()); });
  for (const auto& event : _zaphEventFacade->GetCachedEvents()) {
    if (event->State != ELiveOpsEventState::Started || HasChild(event->Id)) continue;
    AddChild(Engine::MakeOwned<OfEvent>(event->Id, _zaphEventFacade));
  }
}

OfEvent::ZaphAchievementsNotificationBadgeNode(std::string eventId, Engine::Ref<ZaphEventFacade> zaphEventFacade)
    : NotificationBadgeNode(std::move(eventId)), _zaphEventFacade(std::move(zaphEventFacade)) {
  OfEvent::UpdateNode({});
}
void OfEvent::UpdateNode(const InventoryItemsMessage&) {
  const auto event = _zaphEventFacade->GetEventById(NodeId());
  _ownValue = event && event->AreClaimableAchievementsAvailable();
}

}  // namespace Quib
