#include "source/Features/Characters/CharacterBadges.h"

#include <algorithm>
#include <map>

#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Game/Badges/HomeScreenNotificationBadgeNode.h"
#include "source/Game/Badges/NotificationBadgeManager.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIRegion.h"
#include "source/Game/Catalogue/Models/GIResources.h"
#include "source/Game/Inventory/InventoryFacade.h"

namespace Quib {

using Badges = NotificationBadgeManager;
using Home = HomeScreenNotificationBadgeNode;

static const Badges::Entry<UnlockableCharactersBadgeNode, Home> _unlockable(6);
static const Badges::Entry<CollectionNotificationBadgeNode, Home> _collection(7);

// ---- One for each kind of upgrade

CharacterBadgeNode::CharacterBadgeNode(std::shared_ptr<CharacterDataInfo> character)
    : NotificationBadgeNode(character->GameItemId()), _character(std::move(character)) {}

void CharacterUnlockNotificationBadgeNode::UpdateNode(const InventoryItemsMessage&) {
  _ownValue = !_character->IsUncollectableForPlayer() && _character->CanUnlock();
}
void CharacterQualityNotificationBadgeNode::UpdateNode(const InventoryItemsMessage&) {
  _ownValue = _character->CanUpgradeQuality();
}
void CharacterEvolutionNotificationBadgeNode::UpdateNode(const InventoryItemsMessage&) {
  _ownValue = _character->CanEvolve();
}
void CharacterPromotionNotificationBadgeNode::UpdateNode(const InventoryItemsMessage&) {
  _ownValue = _character->CanPromoteCharacter();
}

CharacterLevelUpNotificationBadgeNode::CharacterLevelUpNotificationBadgeNode(
    std::shared_ptr<CharacterDataInfo> character, std::shared_ptr<const Potions> potions,
    Engine::Ref<InventoryFacade> inventoryFacade)
    : CharacterBadgeNode(std::move(character)),
      _potions(std::move(potions)),
      _inventoryFacade(std::move(inventoryFacade)) {
  _isSummable = false;
}

void CharacterLevelUpNotificationBadgeNode::UpdateNode(const InventoryItemsMessage&) {
  _ownValue =
      _character->Unlocked() && _character->Level() < _character->CharacterMaxLevel() &&
      std::ranges::any_of(
          *_potions,
          [this](const auto& potion) {
            return _inventoryFacade->GetItemQuantity(potion->Id()) > 0 &&
                   _character->GetCostForXpUpgrade(potion->ExperiencePoints()) <= _inventoryFacade->Currency.Gold;
          });
}

// ---- Sums of the badges above

CharacterNotificationBadgeNode::CharacterNotificationBadgeNode(
    const std::shared_ptr<CharacterDataInfo>& character,
    std::shared_ptr<const CharacterLevelUpNotificationBadgeNode::Potions> potions,
    Engine::Ref<InventoryFacade> inventoryFacade)
    : NotificationBadgeNode(character->GameItemId()) {
  _isFilter = true;
  AddChild(Engine::MakeOwned<CharacterQualityNotificationBadgeNode>(character));
  AddChild(Engine::MakeOwned<CharacterEvolutionNotificationBadgeNode>(character));
  AddChild(Engine::MakeOwned<CharacterUnlockNotificationBadgeNode>(character));
  AddChild(Engine::MakeOwned<CharacterLevelUpNotificationBadgeNode>(character, std::move(potions),
                                                                    std::move(inventoryFacade)));
}

CollectionNotificationBadgeNode::CollectionNotificationBadgeNode(Engine::Ref<CharacterFacade> characterFacade,
                                                                 Engine::Ref<GameItemFacade> gameItemFacade,
                                                                 Engine::Ref<InventoryFacade> inventoryFacade) {
  if (!characterFacade) return;
  auto potions =
      std::make_shared<CharacterLevelUpNotificationBadgeNode::Potions>(gameItemFacade->GetGameItemsByType<GIPotion>());
  std::ranges::stable_sort(*potions, {}, &GIPotion::ExperiencePoints);
  std::map<std::string, NotificationBadgeNode*> regions;
  for (const auto& region : gameItemFacade->GetGameItemsByType<GIRegion>()) {
    AddChild(Engine::MakeOwned<CollectionRegionNotificationBadgeNode>(region->Id()));
    regions[region->Id()] = GetChildren().back().get();
  }
  for (const auto& character : characterFacade->GetCharactersList()) {
    const auto region = character->RegionData ? regions.find(character->RegionData->Id()) : regions.end();
    if (region == regions.end()) continue;
    region->second->AddChild(Engine::MakeOwned<CharacterNotificationBadgeNode>(character, potions, inventoryFacade));
    region->second->AddChild(Engine::MakeOwned<CharacterPromotionNotificationBadgeNode>(character));
  }
}

UnlockableCharactersBadgeNode::UnlockableCharactersBadgeNode(Engine::Ref<CharacterFacade> characterFacade) {
  if (!characterFacade) return;
  for (const auto& character : characterFacade->GetCharactersList()) {
    AddChild(Engine::MakeOwned<CharacterUnlockNotificationBadgeNode>(character));
  }
}

}  // namespace Quib
