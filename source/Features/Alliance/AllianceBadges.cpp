#include "source/Features/Alliance/AllianceBadges.h"

#include "framework/Messaging/MessageRouter.h"
#include "source/Features/Alliance/AllianceMessages.h"
#include "source/Features/Alliance/PlayerItemAlliance.h"
#include "source/Features/LiveOps/LiveOpsMessages.h"
#include "source/Game/Badges/HomeScreenNotificationBadgeNode.h"
#include "source/Game/Badges/NotificationBadgeManager.h"
#include "source/Game/Catalogue/Models/GILiveOpsEvents.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/Items/PlayerItemAllianceEvent.h"

namespace Quib {

using Alliance = AllianceNotificationBadgeNode;
using Event = AllianceEventNotificationBadgeNode;

static const NotificationBadgeManager::Entry<Alliance, HomeScreenNotificationBadgeNode> _entry(10);

Alliance::AllianceNotificationBadgeNode(Engine::Ref<InventoryFacade> inventoryFacade)
    : _inventoryFacade(std::move(inventoryFacade)) {
  Morvent::MessageRouter::AddListener<AllianceUpdatedMessage>(Engine::Bind<&Alliance::HandleAlliance>(this));
  Morvent::MessageRouter::AddListener<LiveOpsEventsUpdatedMessage>(Engine::Bind<&Alliance::HandleLiveOps>(this));
  FollowEvents();
}

void Alliance::HandleLiveOps(const LiveOpsEventsUpdatedMessage& message) {
  if (message.HasFlag(EUpdateEventFlag::Alliance)) FollowEvents();
}

void Alliance::FollowEvents() {
  RemoveChildren([](const auto&) { return true; });
  for (const auto& event : _inventoryFacade->GetItemsByType<PlayerItemAllianceEvent>(EPlayerItemType::LiveOpsEvent)) {
    AddChild(Engine::MakeOwned<Event>(event, _inventoryFacade));
  }
}

Event::AllianceEventNotificationBadgeNode(std::shared_ptr<PlayerItemAllianceEvent> event,
                                          Engine::Ref<InventoryFacade> inventoryFacade)
    : NotificationBadgeNode(event->ItemId), _event(std::move(event)), _inventoryFacade(std::move(inventoryFacade)) {
  UpdateNode({});
}

void Event::UpdateNode(const InventoryItemsMessage&) { _ownValue = HasReward(); }

bool Event::HasReward() const {
  const auto alliance = _inventoryFacade->GetFirstOrDefaultItemByType<PlayerItemAlliance>(EPlayerItemType::Alliance);
  const auto shared = alliance ? alliance->GetEvent(_event->ItemId) : nullptr;
  if (!shared || _event->GetCurrentState() != ELiveOpsEventState::Claim) return false;
  const auto event = _event->GetGameItem<GIAllianceEvent>();
  const auto rewards = event ? event->Rewards() : GIAllianceEvent::CratesByScore();
  return !rewards.empty() && shared->TotalScore >= rewards.begin()->first;
}

}  // namespace Quib
