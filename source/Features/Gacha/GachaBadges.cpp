#include "source/Features/Gacha/GachaBadges.h"

#include <algorithm>

#include "source/Game/Badges/HomeScreenNotificationBadgeNode.h"
#include "source/Game/Badges/NotificationBadgeManager.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIGacha.h"
#include "source/Game/Catalogue/Models/GIRecipes.h"
#include "source/Game/Catalogue/Models/PrioritizedModelReference.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/Items/PlayerItemGachaPrioritization.h"
#include "source/Game/Inventory/RecipeChecker.h"

namespace Quib {

static const NotificationBadgeManager::Entry<GachasNotificationBadgeNode, HomeScreenNotificationBadgeNode> _entry(8);

// ---- All wheels

GachasNotificationBadgeNode::GachasNotificationBadgeNode(Engine::Ref<InventoryFacade> inventoryFacade,
                                                         Engine::Ref<GameItemFacade> gameItemFacade)
    : _inventoryFacade(std::move(inventoryFacade)) {
  ReadActiveGachas();
  const auto recipes = gameItemFacade->GetGameItemsByType<GIRecipeOpenGacha>();
  for (const auto& gacha : gameItemFacade->GetGameItemsByType<GIGacha>()) {
    AddChild(Engine::MakeOwned<GachaNotificationBadgeNode>(gacha, *this, recipes));
  }
}

void GachasNotificationBadgeNode::UpdateNode(const InventoryItemsMessage& changes) {
  const auto isOffer = [](const auto& item) { return item->Type == EPlayerItemType::Gacha; };
  if (!changes.RemovedItemIds.empty() || std::ranges::any_of(changes.Items, isOffer)) ReadActiveGachas();
}

void GachasNotificationBadgeNode::ReadActiveGachas() {
  _activeGachas.clear();
  for (const auto& offer : _inventoryFacade->GetItemsByType<PlayerItemGachaPrioritization>(EPlayerItemType::Gacha)) {
    for (const auto& group : offer->GachaPrioritizedModelGroups) {
      for (const auto& [tag, reference] : group->PrioritizedModelReferences) {
        for (const auto& model : reference->ModelReferences) _activeGachas.insert(model.ModelId);
      }
    }
  }
}

bool GachasNotificationBadgeNode::IsActive(const GIGacha& gacha) const {
  return !gacha.IsTutorialGacha() && _activeGachas.contains(gacha.Id());
}

// ---- One of them

GachaNotificationBadgeNode::GachaNotificationBadgeNode(std::shared_ptr<GIGacha> gacha,
                                                       const GachasNotificationBadgeNode& provider,
                                                       const Recipes& recipes)
    : NotificationBadgeNode(gacha->Id()), _gacha(std::move(gacha)), _provider(provider) {
  const auto price = [](const auto& recipe) {
    return recipe->Ingredients().empty() ? INT32_MIN : recipe->Ingredients().front().Amount;
  };
  for (const auto& recipe : recipes) {
    if (!recipe->ApplicableToHash().contains(_gacha->HashId())) continue;
    if (!_recipe || price(recipe) < price(_recipe)) _recipe = recipe;
  }
}

void GachaNotificationBadgeNode::UpdateNode(const InventoryItemsMessage&) {
  _ownValue = _recipe && _provider.IsActive(*_gacha) && RecipeChecker::CanPurchase(*_recipe);
}

}  // namespace Quib
