// The player's actions with items, and level-ups, which the game starts by itself.

#include "framework/Locator/ServiceFactory.h"
#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "source/Game/Catalogue/FindRecipe.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Catalogue/Models/GICharacterPiece.h"
#include "source/Game/Catalogue/Models/GIExperience.h"
#include "source/Game/Inventory/InventoryMessages.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Inventory/Items/PlayerItemCrate.h"
#include "source/Game/Inventory/Items/PlayerItemKinds.h"
#include "source/Game/Inventory/LevelUpRequestQueueCommand.h"
#include "source/Game/Queue/QueueService.h"

namespace Quib {

using Morvent::MessageRouter;

bool InventoryFacade::HasAll(const GIRecipe& recipe, const std::string& defaultItemId) const {
  return std::ranges::all_of(recipe.Ingredients(), [&](const RecipeIngredient& ingredient) {
    return GetItemQuantity(ingredient.ItemId.empty() ? defaultItemId : ingredient.ItemId) >= ingredient.Amount;
  });
}

bool InventoryFacade::HasFailedToRise(const std::string& id, int32_t level, int32_t totalExperience) const {
  const auto failed = _failedLevelUps.find(id);
  return failed != _failedLevelUps.end() && failed->second == std::pair(level, totalExperience);
}

// Called before the inventory is reloaded after a lost response. Lets each character's failed level-up be tried once
// more with the same experience; only once, since it may fail every time.
void InventoryFacade::AllowAnotherRise() {
  std::erase_if(_failedLevelUps, [this](const auto& failed) {
    const auto& [id, rise] = failed;
    return id != PlayerExperience.ProgressionItemId && std::exchange(_retriedLevelUps[id], rise) != rise;
  });
}

// ---- The player's level

void InventoryFacade::CheckAutoClaimedItems(const Items& items) {
  for (const Item& item : Items(items)) {
    if (item->Type == EPlayerItemType::Experience) PlayerLevelUp(*item);
  }
}

// Takes the price only once for each level, even if more experience arrives before the server has raised the level.
bool InventoryFacade::PlayerLevelUp(const PlayerItem& experience) {
  const PlayerExperienceFilter& now = PlayerExperience;
  const bool isDue = now.Level >= 1 && now.Level < now.MaxLevel && now.CurrentLevelXp >= now.TargetLevelXp;
  if (experience.Type != EPlayerItemType::Experience || !isDue || _requestedLevel == now.Level) return false;
  if (HasFailedToRise(now.ProgressionItemId, now.Level, now.TotalXp)) return false;
  const bool isPaid = _paidLevel == now.Level;
  const auto recipes = _gameItemFacade->GetGameItemsByType<GIRecipeUpgradePlayerLevel>();
  const auto found = std::ranges::find_if(recipes, [&](const auto& recipe) {
    const bool isOpen = recipe->IgnorePlayerLevelRequirement() || now.Level >= recipe->RequiredPlayerLevel();
    const bool isApplicable = recipe->ApplicableToHash().contains(TextHash(now.ProgressionItemId));
    return isOpen && (recipe->Ingredients().empty() || (isApplicable && (isPaid || HasAll(*recipe))));
  });
  if (found == recipes.end()) return false;
  const auto& recipe = *found;
  _paidLevel = now.Level;
  if (!isPaid) {
    for (const RecipeIngredient& price : recipe->Ingredients()) {
      _inventoryService->ConsumeItem(price.ItemId, price.Amount);
    }
  }
  auto queue = Glidan::ServiceFactory::Instance().Resolve<QueueService>();
  if (!queue->QueueContainsCommand<LevelUpRequestQueueCommand>()) {
    queue->Enqueue(std::make_shared<LevelUpRequestQueueCommand>(recipe));
  }
  return true;
}

void InventoryFacade::ExecuteLevelUp(const GIRecipeUpgradePlayerLevel& recipe) {
  _requestedLevel = PlayerExperience.Level;
  auto failed = [this] {
    _failedLevelUps[PlayerExperience.ProgressionItemId] = {std::exchange(_requestedLevel, 0), PlayerExperience.TotalXp};
  };
  _inventoryService->RequestUpgradePlayerLevel(recipe.Id(), Engine::Bind(this, std::move(failed)));
}

// ---- Characters

// Whether the character has enough experience for the next level. False at the last level.
static bool IsLevelUpDue(const PlayerItemCharacter& character, const GIExperience& curve) {
  const std::vector<int32_t>& perLevel = curve.ExperiencePerLevel();
  const int32_t needed = size_t(character.Level) < perLevel.size() ? perLevel[size_t(character.Level)] : 0;
  return needed >= 1 && character.CurrentLevelExperience >= needed;
}

// Sends no second request for a level unless the first one has failed: a late response may still show a level that the
// character has left.
void InventoryFacade::CheckCharacterLevelUp(Items& items) {
  std::erase_if(items, [this](const Item& item) {
    auto owned = std::dynamic_pointer_cast<PlayerItemCharacter>(item);
    auto character = owned ? _gameItemFacade->GetGameItemById<GICharacter>(owned->ItemId) : nullptr;
    auto curve =
        character ? _gameItemFacade->GetGameItemById<GIExperience>(character->ExperienceCurveReference()) : nullptr;
    if (!curve || !IsLevelUpDue(*owned, *curve)) return false;
    if (HasFailedToRise(owned->ItemId, owned->Level, owned->TotalExperience)) return false;
    int32_t& requestedLevel = _requestedCharacterLevels[owned->ItemId];
    if (requestedLevel < owned->Level) {
      requestedLevel = owned->Level;
      auto recipe = FindRecipe<GIRecipeUpgradeCharacterLevel>(*_gameItemFacade, character->Id());
      auto failed = [this, owned] {
        const int32_t level = std::exchange(_requestedCharacterLevels[owned->ItemId], 0);
        _failedLevelUps[owned->ItemId] = {level, owned->TotalExperience};
      };
      if (recipe) UpgradeCharacterLevel(owned->ItemId, recipe->Id(), Engine::Bind(this, std::move(failed)));
    }
    return true;
  });
}

bool InventoryFacade::UnlockCharacter(const std::string& characterId) {
  const auto pieces = _gameItemFacade->GetGameItemsByType<GICharacterPiece>();
  auto piece = std::ranges::find(pieces, characterId, [](const auto& item) { return item->CharacterId(); });
  if (piece == pieces.end() || GetItem(characterId)) return false;
  auto recipe = FindRecipe<GIRecipeUnlockCharacter>(
      *_gameItemFacade, characterId, [&](const auto& candidate) { return HasAll(candidate, (*piece)->Id()); });
  if (!recipe) return false;
  _inventoryService->RequestUnlockCharacter(characterId, recipe->Id());
  return true;
}

void InventoryFacade::UpgradeCharacterLevel(const std::string& characterId, const std::string& recipeId, Done failed) {
  _inventoryService->RequestUpgradeCharacterLevel(characterId, recipeId, std::move(failed));
}
void InventoryFacade::ConsumePotions(const std::string& characterId, const std::string& recipeId,
                                     const std::vector<std::shared_ptr<GIPotion>>& potions,
                                     Engine::Callback<void(bool isDone)> callback) {
  _inventoryService->RequestConsumePotions(characterId, recipeId, potions, std::move(callback));
}

// ---- Crates

void InventoryFacade::RequestAssignCrate(const std::shared_ptr<PlayerItemCrate>& crate,
                                         const std::shared_ptr<PlayerItemBank>& bank,
                                         const std::vector<std::string>& defenderIds) {
  if (!crate->IsTutorialItem) {
    return _inventoryService->RequestAssignCrate(crate->PlayerItemId, bank->PlayerItemId, defenderIds);
  }
  crate->State = ECrateState::Assigned;
  _inventoryService->CacheUpdate({crate}, {});
  MessageRouter::RaiseMessage(AssignCrateMessage{true, bank, crate});
}
void InventoryFacade::RequestDiscardCrate(const std::string& playerCrateId) {
  _inventoryService->RequestDiscardCrate(playerCrateId);
}

void InventoryFacade::RequestOpenCrate(const std::shared_ptr<PlayerItemBank>& bank,
                                       const std::shared_ptr<PlayerItemCrate>& crate, const std::string& recipeId,
                                       Done onSuccess, Done onError) {
  _inventoryService->RequestOpenCrate(crate->PlayerItemId, recipeId, Opened(bank, crate, std::move(onSuccess)),
                                      std::move(onError));
}
void InventoryFacade::RequestInstantOpenCrate(const std::shared_ptr<PlayerItemBank>& bank,
                                              const std::shared_ptr<PlayerItemCrate>& crate,
                                              const std::string& recipeId, Done onSuccess, Done onError) {
  _inventoryService->RequestInstantOpenCrate(crate->PlayerItemId, recipeId, Opened(bank, crate, std::move(onSuccess)),
                                             std::move(onError));
}

Engine::Callback<void(const InventoryFacade::Drops&)> InventoryFacade::Opened(
    const std::shared_ptr<PlayerItemBank>& bank, const std::shared_ptr<PlayerItemCrate>& crate, Done onSuccess) {
  return [bank, crate, onSuccess = std::move(onSuccess)](const Drops& drops) {
    MessageRouter::RaiseMessage(RewardDropMessage{crate->PlayerItemId, drops});
    MessageRouter::RaiseMessage(AssignCrateMessage{false, bank, crate});
    onSuccess();
  };
}

// ---- Tickets are spent before the wheel turns

void InventoryFacade::ConsumeTicket(const GIRecipeOpenGacha& recipe) {
  InventoryItemsMessage spent;
  for (auto [id, left] : {std::pair(&Token.TickedId, &Token.Tickets), {&Token.GoldenTickedId, &Token.GoldenTickets}}) {
    auto price = std::ranges::find(recipe.Ingredients(), *id, &RecipeIngredient::ItemId);
    if (price == recipe.Ingredients().end() || *left <= 0) continue;
    const int32_t before = *left;
    *left = _inventoryService->ConsumeItem(*id, price->Amount);
    _spentTickets[*id] = before - *left;
    spent.Items.push_back(GetItem(*id));
  }
  if (!spent.Items.empty()) MessageRouter::RaiseMessage(spent);
}

void InventoryFacade::UndoConsumeTicket(const GIRecipeOpenGacha& recipe) {
  for (const auto& [id, amount] : std::exchange(_spentTickets, {})) _inventoryService->AddItem(id, amount);
  std::vector<std::string> ids;
  for (const RecipeIngredient& price : recipe.Ingredients()) ids.push_back(price.ItemId);
  _inventoryService->RefreshItemByUniqueId(std::move(ids));
}

}  // namespace Quib
