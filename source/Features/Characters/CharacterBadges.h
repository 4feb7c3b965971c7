#pragma once

#include "source/Game/Badges/NotificationBadgeNode.h"

// Badges for the upgrades that are possible for characters now.
namespace Quib {

class CharacterDataInfo;
class CharacterFacade;
class GameItemFacade;
class GIPotion;
class GIRegion;
class InventoryFacade;

class CharacterBadgeNode : public NotificationBadgeNode {
 public:
  explicit CharacterBadgeNode(std::shared_ptr<CharacterDataInfo> character);

 protected:
  const std::shared_ptr<CharacterDataInfo> _character;
};

// ---- One for each kind of upgrade

struct CharacterUnlockNotificationBadgeNode : CharacterBadgeNode {
  using CharacterBadgeNode::CharacterBadgeNode;
  void UpdateNode(const InventoryItemsMessage& changes) override;
};
struct CharacterQualityNotificationBadgeNode : CharacterBadgeNode {
  using CharacterBadgeNode::CharacterBadgeNode;
  void UpdateNode(const InventoryItemsMessage& changes) override;
};
struct CharacterEvolutionNotificationBadgeNode : CharacterBadgeNode {
  using CharacterBadgeNode::CharacterBadgeNode;
  void UpdateNode(const InventoryItemsMessage& changes) override;
};
struct CharacterPromotionNotificationBadgeNode : CharacterBadgeNode {
  using CharacterBadgeNode::CharacterBadgeNode;
  void UpdateNode(const InventoryItemsMessage& changes) override;
};
// The player has a potion for the character, and the gold to use it. Only the character's own screens show this badge.
class CharacterLevelUpNotificationBadgeNode : public CharacterBadgeNode {
 public:
  using Potions = std::vector<std::shared_ptr<GIPotion>>;  // the weakest first
  CharacterLevelUpNotificationBadgeNode(std::shared_ptr<CharacterDataInfo> character,
                                        std::shared_ptr<const Potions> potions,
                                        Engine::Ref<InventoryFacade> inventoryFacade);
  void UpdateNode(const InventoryItemsMessage& changes) override;

 private:
  std::shared_ptr<const Potions> _potions;
  Engine::Ref<InventoryFacade> _inventoryFacade;
};

// ---- Sums of the badges above

// 1 if the character can be unlocked, rise in rank or evolve.
class CharacterNotificationBadgeNode : public NotificationBadgeNode {
 public:
  CharacterNotificationBadgeNode(const std::shared_ptr<CharacterDataInfo>& character,
                                 std::shared_ptr<const CharacterLevelUpNotificationBadgeNode::Potions> potions,
                                 Engine::Ref<InventoryFacade> inventoryFacade);
};
struct CollectionRegionNotificationBadgeNode : NotificationBadgeNode {
  using NotificationBadgeNode::NotificationBadgeNode;
};
// The badges by region. Characters without a region aren't counted.
class CollectionNotificationBadgeNode : public NotificationBadgeNode {
 public:
  CollectionNotificationBadgeNode(Engine::Ref<CharacterFacade> characterFacade,
                                  Engine::Ref<GameItemFacade> gameItemFacade,
                                  Engine::Ref<InventoryFacade> inventoryFacade);
};
class UnlockableCharactersBadgeNode : public NotificationBadgeNode {
 public:
  explicit UnlockableCharactersBadgeNode(Engine::Ref<CharacterFacade> characterFacade);
};

}  // namespace Quib
