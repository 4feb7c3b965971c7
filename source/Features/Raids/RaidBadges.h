#pragma once

#include "source/Game/Badges/NotificationBadgeNode.h"

namespace Quib {

class BattleLogFacade;

// The badge of the log of attacks on the player's banks.
class DefenseLogNotificationBadgeNode : public NotificationBadgeNode {};

class CompetitiveDefenseLogNotificationBadgeNode : public NotificationBadgeNode {
 public:
  explicit CompetitiveDefenseLogNotificationBadgeNode(Engine::Ref<BattleLogFacade> battleLogFacade);
  void UpdateNode(const InventoryItemsMessage& changes) override;

 private:
  Engine::Ref<BattleLogFacade> _battleLogFacade;
};

}  // namespace Quib
