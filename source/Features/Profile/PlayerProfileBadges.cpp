#include "source/Features/Profile/PlayerProfileBadges.h"

#include "source/Game/Badges/HomeScreenNotificationBadgeNode.h"
#include "source/Game/Badges/NotificationBadgeManager.h"
#include "source/Game/Inventory/InventoryFacade.h"

namespace Quib {

using Title = PlayerTitleItemNotificationBadgeNode;

static const NotificationBadgeManager::Entry<PlayerProfileNotificationBadgeNode, HomeScreenNotificationBadgeNode>
    _entry(3);

PlayerProfileNotificationBadgeNode::PlayerProfileNotificationBadgeNode(Engine::Ref<InventoryFacade> inventoryFacade)
    : SeenBadgesNode(EPersistentDataKey::PlayerTitles) {
  AddChild(Engine::MakeOwned<PlayerProfileTitleNotificationBadgeNode>(*this, *inventoryFacade));
}

PlayerProfileTitleNotificationBadgeNode::PlayerProfileTitleNotificationBadgeNode(
    const SeenBadgesNode& seen, const InventoryFacade& inventoryFacade) {
  for (const auto& title : inventoryFacade.GetItemsByType(EPlayerItemType::PlayerTitle)) {
    AddChild(Engine::MakeOwned<Title>(title->ItemId, seen.WasSeen(title->ItemId)));
  }
}

void PlayerProfileTitleNotificationBadgeNode::UpdateNode(const InventoryItemsMessage& changes) {
  for (const auto& item : changes.Items) {
    if (item->Type != EPlayerItemType::PlayerTitle || HasChild(item->ItemId)) continue;
    AddChild(Engine::MakeOwned<Title>(item->ItemId));
  }
}

Title::PlayerTitleItemNotificationBadgeNode(std::string titleId, bool wasSeen)
    : NotificationBadgeNode(std::move(titleId), true) {
  _ownValue = 1;
  Active = !wasSeen;
}

}  // namespace Quib
