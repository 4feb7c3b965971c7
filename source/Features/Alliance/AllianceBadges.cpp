#include "source/Features/Alliance/AllianceBadges.h"

#include "framework/Messaging/MessageRouter.h"
#include "source/Features/Alliance/AllianceMessages.h"
#include "source/Features/Alliance/PlayerItemAlliance.h"
#include "source/Features/Alliance/PlayerItemAllianceEvent.h"
#include "source/Features/LiveOps/LiveOpsMessages.h"
#include "source/Game/Badges/HomeScreenNotificationBadgeNode.h"
#include "source/Game/Badges/NotificationBadgeManager.h"
#include "source/Game/Catalogue/Models/GILiveOpsEvents.h"
#include "source/Game/Inventory/InventoryFacade.h"

namespace Quib {

static const NotificationBadgeManager::Entry<AllianceNotificationBadgeNode, HomeScreenNotificationBadgeNode> _entry(10);

AllianceNotificationBadgeNode::AllianceNotificationBadgeNode(Engine::Ref<InventoryFacade> inventoryFacade)
    : _inventoryFacade(std::move(inventoryFacade)) {
  Morvent::MessageRouter::AddListener<AllianceUpdatedMessage>(
      Engine::Bind<&AllianceNotificationBadgeNode::HandleAlliance>(this));
  Morvent::MessageRouter::AddListener<LiveOpsEventsUpdatedMessage>(
      Engine::Bind<&AllianceNotificationBadgeNode::HandleLiveOps>(this));
  FollowEvents();
}

void AllianceNotificationBadgeNode::HandleLiveOps(const LiveOpsEventsUpdatedMessage& message) {
  if (message.HasFlag(EUpdateEventFlag::Alliance)) FollowEvents();
}

void AllianceNotificationBadgeNode::FollowEvents() {
  RemoveChildren([](const auto&) { return true; });
  for (const auto& event : _inventoryFacade->GetItemsByType<PlayerItemAllianceEvent>(EPlayerItemType::LiveOpsEvent)) {
    AddChild(Engine::MakeOwned<AllianceEventNotificationBadgeNode>(event, _inventoryFacade));
  }
}

AllianceEventNotificationBadgeNode::AllianceEventNotificationBadgeNode(std::shared_ptr<PlayerItemAllianceEvent> event,
                                                                       Engine::Ref<InventoryFacade> inventoryFacade)
    : NotificationBadgeNode(event->ItemId), _event(std::move(event)), _inventoryFacade(std::move(inventoryFacade)) {
  UpdateNode({});
}

void AllianceEventNotificationBadgeNode::UpdateNode(const InventoryItemsMessage&) { _ownValue = HasReward(); }

bool AllianceEventNotificationBadgeNode::HasReward() const {
  const auto alliance = _inventoryFacade->GetFirstOrDefaultItemByType<PlayerItemAlliance>(EPlayerItemType::Alliance);
  const auto shared = alliance ? alliance->GetEvent(_event->ItemId) : nullptr;
  if (!shared || _event->GetCurrentState() != ELiveOpsEventState::Claim) return false;
  const auto event = _event->GetGameItem<GIAllianceEvent>();
  const auto rewards = event ? event->Rewards() : GIAllianceEvent::CratesByScore();
  return !rewards.empty() && shared->TotalScore >= rewards.begin()->first;
}

}  // namespace Quib
