#include "source/Game/Inventory/RecipeChecker.h"

#include "framework/Locator/ServiceFactory.h"
#include "source/Game/Catalogue/Models/GIRecipe.h"
#include "source/Game/Inventory/InventoryFacade.h"

namespace Quib {

bool RecipeChecker::CanPurchase(const std::string& itemId, int32_t amount) {
  return Glidan::ServiceFactory::Instance().Resolve<InventoryFacade>()->GetItemQuantity(itemId) >= amount;
}
bool RecipeChecker::CanPurchase(const RecipeIngredient& requiredItem) {
  return CanPurchase(requiredItem.ItemId, requiredItem.Amount);
}
bool RecipeChecker::CanPurchase(const GIRecipe& recipe) { return CanPurchase(recipe.Ingredients()); }

std::vector<SearchingItem> RecipeChecker::GetInsufficientResources(const std::string& itemId, int32_t amount) {
  return GetInsufficientResources(std::vector{RecipeIngredient{itemId, amount}});
}

std::vector<EStoreElement> RecipeChecker::GetInsufficientStoreElements(const Ingredients& recipeIngredients) {
  const auto inventory = Glidan::ServiceFactory::Instance().Resolve<InventoryFacade>();
  const auto& tokens = inventory->Token;
  const auto& money = inventory->Currency;
  std::vector<EStoreElement> missing;
  const auto check = [&](EStoreElement element, int32_t amount, const std::string& itemId) {
    if (itemId.empty()) return;  // not in the catalogue; recipes also leave out the id of a character's pieces
    if (!EnoughRecipeItem(recipeIngredients, amount, itemId)) missing.push_back(element);
  };
  check(EStoreElement::GoldenTicket, tokens.GoldenTickets, tokens.GoldenTickedId);
  check(EStoreElement::NormalTicket, tokens.Tickets, tokens.TickedId);
  check(EStoreElement::Gold, money.Gold, money.GoldId);
  check(EStoreElement::Gem, money.Gem, money.GemId);
  return missing;
}

bool RecipeChecker::EnoughRecipeItem(const Ingredients& recipeIngredients, int32_t currentAmount,
                                     const std::string& itemId) {
  const auto ingredient = std::ranges::find(recipeIngredients, itemId, &RecipeIngredient::ItemId);
  return ingredient == recipeIngredients.end() || currentAmount >= ingredient->Amount;
}

}  // namespace Quib
