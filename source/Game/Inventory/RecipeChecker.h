#pragma once

#include <algorithm>
#include <ranges>
#include <vector>

#include "source/Game/Catalogue/Models/RecipeIngredient.h"
#include "source/Game/Inventory/EStoreElement.h"
#include "source/Game/Inventory/SearchingItem.h"

namespace Quib {

class GIRecipe;

// Checks whether the player has all ingredients, and which are missing. The lists may hold any type with an ItemId and
// an Amount.
class RecipeChecker {
 public:
  static bool CanPurchase(const std::string& itemId, int32_t amount);
  static bool CanPurchase(const RecipeIngredient& requiredItem);
  static bool CanPurchase(const GIRecipe& recipe);
  template <std::ranges::range Items>
  static bool CanPurchase(const Items& requiredItems) {
    return std::ranges::all_of(requiredItems, [](const auto& item) { return CanPurchase(item.ItemId, item.Amount); });
  }

  static std::vector<SearchingItem> GetInsufficientResources(const std::string& itemId, int32_t amount);
  template <std::ranges::range Items>
  static std::vector<SearchingItem> GetInsufficientResources(const Items& items) {
    std::vector<SearchingItem> missing;
    for (const auto& item : items) {
      if (!CanPurchase(item.ItemId, item.Amount)) missing.push_back({item.ItemId, item.Amount});
    }
    return missing;
  }

  using Ingredients = std::vector<RecipeIngredient>;
  // Which of golden tickets, tickets, gold and gems are missing, in this order. The player is led to a place where the
  // first one is available.
  static std::vector<EStoreElement> GetInsufficientStoreElements(const Ingredients& recipeIngredients);
  // Whether currentAmount is enough for the first ingredient of this kind; true if there is none.
  static bool EnoughRecipeItem(const Ingredients& recipeIngredients, int32_t currentAmount, const std::string& itemId);
};

}  // namespace Quib
