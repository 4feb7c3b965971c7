#pragma once

#include "source/Game/Badges/SeenBadgesNode.h"

namespace Quib {

class InventoryFacade;

// Shows a badge for each title that the player hasn't looked at yet.
class PlayerProfileNotificationBadgeNode : public SeenBadgesNode {
 public:
  explicit PlayerProfileNotificationBadgeNode(Engine::Ref<InventoryFacade> inventoryFacade);
};
class PlayerProfileTitleNotificationBadgeNode : public NotificationBadgeNode {
 public:
  PlayerProfileTitleNotificationBadgeNode(const SeenBadgesNode& seen, const InventoryFacade& inventoryFacade);
  void UpdateNode(const InventoryItemsMessage& changes) override;
};
class PlayerTitleItemNotificationBadgeNode : public NotificationBadgeNode {
 public:
  explicit PlayerTitleItemNotificationBadgeNode(std::string titleId, bool wasSeen = false);
};

}  // namespace Quib
