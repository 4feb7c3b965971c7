#include "source/Features/Zaph/ZaphBadges.h"

#include "source/Features/Zaph/ZaphEventFacade.h"
#include "source/Features/Zaph/ZaphEventInfo.h"
#include "source/Game/Badges/HomeScreenNotificationBadgeNode.h"
#include "source/Game/Badges/NotificationBadgeManager.h"

namespace Quib {

using Event = ZaphEventNotificationBadgeNode;

static const NotificationBadgeManager::Entry<ZaphEventRootNotificationBadgeNode, HomeScreenNotificationBadgeNode>
    _events(4);
static const NotificationBadgeManager::Entry<ZaphAchievementsRootNotificationBadgeNode, HomeScreenNotificationBadgeNode>
    _achievements(11);

static const auto _recount = [](const auto&) { NotificationBadgeManager::Instance().SetDirty(); };

static bool IsRunning(const ZaphEventFacade& facade, const std::string& eventId) {
  const auto event = facade.GetEventById(eventId);
  return event && event->State == ELiveOpsEventState::Started;
}

// ---- Events

ZaphEventRootNotificationBadgeNode::ZaphEventRootNotificationBadgeNode(Engine::Ref<ZaphEventFacade> zaphEventFacade)
    : SeenBadgesNode(EPersistentDataKey::ZaphEventBadgeData), _zaphEventFacade(std::move(zaphEventFacade)) {
  _shouldKeepIfNoneSeen = true;  // Save may run before the events are loaded
  if (!_zaphEventFacade) return;
  _zaphEventFacade->OnZaphEventListUpdated.Add(Engine::Bind(this, _recount));
  _zaphEventFacade->OnZaphEventStateUpdated.Add(Engine::Bind(this, _recount));
  _zaphEventFacade->GetZaphEvents(Engine::Bind(this, _recount), false);
}

// The badges of running events are kept, so that one that the player has seen doesn't come back while the game runs.
void ZaphEventRootNotificationBadgeNode::UpdateNode(const InventoryItemsMessage&) {
  if (!_zaphEventFacade) return;
  RemoveChildren([this](const auto& badge) { return !IsRunning(*_zaphEventFacade, badge.NodeId()); });
  for (const auto& event : _zaphEventFacade->GetCachedEvents()) {
    if (event->State != ELiveOpsEventState::Started || HasChild(event->Id)) continue;
    AddChild(Engine::MakeOwned<Event>(event->Id, !WasSeen(event->Id)));
  }
}

// ---- Achievements

ZaphAchievementsRootNotificationBadgeNode::ZaphAchievementsRootNotificationBadgeNode(
    Engine::Ref<ZaphEventFacade> zaphEventFacade)
    : _zaphEventFacade(std::move(zaphEventFacade)) {
  if (!_zaphEventFacade) return;
  _zaphEventFacade->OnZaphBattleAchievementsStatusUpdated.Add(Engine::Bind(this, _recount));
  _zaphEventFacade->OnAchievementClaimed.Add(Engine::Bind(this, _recount));
}

void ZaphAchievementsRootNotificationBadgeNode::UpdateNode(const InventoryItemsMessage&) {
  if (!_zaphEventFacade) return;
  RemoveChildren([this](const auto& badge) { return !IsRunning(*_zaphEventFacade, badge.NodeId()); });
  for (const auto& event : _zaphEventFacade->GetCachedEvents()) {
    if (event->State != ELiveOpsEventState::Started || HasChild(event->Id)) continue;
    AddChild(Engine::MakeOwned<ZaphAchievementsNotificationBadgeNode>(event->Id, _zaphEventFacade));
  }
}

ZaphAchievementsNotificationBadgeNode::ZaphAchievementsNotificationBadgeNode(
    std::string eventId, Engine::Ref<ZaphEventFacade> zaphEventFacade)
    : NotificationBadgeNode(std::move(eventId)), _zaphEventFacade(std::move(zaphEventFacade)) {
  ZaphAchievementsNotificationBadgeNode::UpdateNode({});
}
void ZaphAchievementsNotificationBadgeNode::UpdateNode(const InventoryItemsMessage&) {
  const auto event = _zaphEventFacade->GetEventById(NodeId());
  _ownValue = event && event->AreClaimableAchievementsAvailable();
}

}  // namespace Quib
