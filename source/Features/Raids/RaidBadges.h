#pragma once

#include "source/Game/Badges/NotificationBadgeNode.h"

namespace Quib {

class BattleLogFacade;

// Counts what waits for the player in the log of attacks.
class DefenseLogNotificationBadgeNode : public NotificationBadgeNode {};

class CompetitiveDefenseLogNotificationBadgeNode : public NotificationBadgeNode {
 public:
  explicit CompetitiveDefenseLogNotificationBadgeNode(Engine::Ref<BattleLogFacade> battleLogFacade);
  void UpdateNode(const InventoryItemsMessage& changes) override;

 private:
  Engine::Ref<BattleLogFacade> _battleLogFacade;
};

}  // namespace Quib
