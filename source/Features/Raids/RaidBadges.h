#pragma once

#include "source/Game/Badges/NotificationBadgeNode.h"

namespace Quib {

class BattleLogFacade;

// What waits in the log of attacks on the player.
class DefenseLogNotificationBadgeNode : public NotificationBadgeNode {};

class CompetitiveDefenseLogNotificationBadgeNode : public NotificationBadgeNode {
 public:
  explicit CompetitiveDefenseLogNotificationBadgeNode(Engine::Ref<BattleLogFacade> battleLogFacade);
  void UpdateNode(const InventoryItemsMessage& changes) override;

 private:
  Engine::Ref<BattleLogFacade> _battleLogFacade;
};

}  // namespace Quib
