#pragma once

#include "source/Game/Badges/SeenBadgesNode.h"

// Badges for running Zaph events that the player hasn't looked at yet, and for achievements whose rewards can be
// claimed.
namespace Quib {

class ZaphEventFacade;

class ZaphEventRootNotificationBadgeNode : public SeenBadgesNode {
 public:
  explicit ZaphEventRootNotificationBadgeNode(Engine::Ref<ZaphEventFacade> zaphEventFacade);
  void UpdateNode(const InventoryItemsMessage& changes) override;

 private:
  Engine::Ref<ZaphEventFacade> _zaphEventFacade;
};
class ZaphEventNotificationBadgeNode : public NotificationBadgeNode {
 public:
  ZaphEventNotificationBadgeNode(std::string eventId, bool isActive) : NotificationBadgeNode(std::move(eventId), true) {
    _ownValue = 1;
    Active = isActive;
  }
};

class ZaphAchievementsRootNotificationBadgeNode : public NotificationBadgeNode {
 public:
  explicit ZaphAchievementsRootNotificationBadgeNode(Engine::Ref<ZaphEventFacade> zaphEventFacade);
  void UpdateNode(const InventoryItemsMessage& changes) override;

 private:
  Engine::Ref<ZaphEventFacade> _zaphEventFacade;
};
class ZaphAchievementsNotificationBadgeNode : public NotificationBadgeNode {
 public:
  ZaphAchievementsNotificationBadgeNode(std::string eventId, Engine::Ref<ZaphEventFacade> zaphEventFacade);
  void UpdateNode(const InventoryItemsMessage& changes) override;

 private:
  Engine::Ref<ZaphEventFacade> _zaphEventFacade;
};

}  // namespace Quib
