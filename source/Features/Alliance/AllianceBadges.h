#pragma once

#include "source/Game/Badges/NotificationBadgeNode.h"

// Badges for rewards that the alliance has earned in its events and that the player hasn't claimed yet.
namespace Quib {

class InventoryFacade;
class PlayerItemAllianceEvent;
struct AllianceUpdatedMessage;
struct LiveOpsEventsUpdatedMessage;

class AllianceNotificationBadgeNode : public NotificationBadgeNode {
 public:
  explicit AllianceNotificationBadgeNode(Engine::Ref<InventoryFacade> inventoryFacade);

 private:
  void FollowEvents();
  void HandleAlliance(const AllianceUpdatedMessage&) { FollowEvents(); }
  void HandleLiveOps(const LiveOpsEventsUpdatedMessage& message);

  Engine::Ref<InventoryFacade> _inventoryFacade;
};

class AllianceEventNotificationBadgeNode : public NotificationBadgeNode {
 public:
  AllianceEventNotificationBadgeNode(std::shared_ptr<PlayerItemAllianceEvent> event,
                                     Engine::Ref<InventoryFacade> inventoryFacade);
  void UpdateNode(const InventoryItemsMessage& changes) override;

 private:
  bool HasReward() const;

  std::shared_ptr<PlayerItemAllianceEvent> _event;
  Engine::Ref<InventoryFacade> _inventoryFacade;
};

}  // namespace Quib
