#pragma once

#include "app/samples/server/Answer.h"
#include "protocol/player_models.h"
#include "protocol/recipes.h"

namespace Quib::Samples {

// What a player owns: at first what Assets/Samples/game/inventory.json tells.
struct Inventory {
  Client::TListPlayerModelsResponse Items;
  std::map<std::string, int32_t> MostBefore;  // by item: the most that there was before its last change

  Inventory();
};

// How many the player has of an item of the catalogue: a currency, material, potion, token, character piece or bank.
int32_t AmountOf(Visit& visit, const std::string& itemId);
int32_t AmountOf(World& world, ServerPlayer& player, const std::string& itemId);
int32_t MostOf(World& world, ServerPlayer& player, const std::string& itemId);  // that the player has ever had
// Gives the player items, or takes some; the change goes out with the answer. Also experience, as "account_xp". A call
// that takes more than there is gets refused.
void Give(Visit& visit, const std::string& itemId, int32_t amount);
void Take(Visit& visit, const std::string& itemId, int32_t amount);
void TakeEnergy(Visit& visit, const std::string& energyId, int32_t amount);
void Drop(Visit& visit, const std::string& itemId, int32_t amount);  // gives it as a reward, which the game shows
// The player has them already; the game shows them.
void TellDrops(Visit& visit, const std::vector<Client::TItemDrop>& given);

// The catalogue's recipe, if it may be used for that item.
template <class Recipes>
const auto& RecipeFor(const Recipes& recipes, const std::string& id, const std::string& forItem) {
  const auto recipe = std::ranges::find_if(recipes, [&](const auto& one) { return one.Id == id; });
  if (recipe == recipes.end()) Visit::Refuse(Client::TECustomErrorType::ERROR_RECIPE_INVALID_PARAMETERS, id);
  const std::vector<std::string>& items = recipe->ApplicableTo;
  if (!items.empty() && std::ranges::find(items, forItem) == items.end()) {
    Visit::Refuse(Client::TECustomErrorType::ERROR_RECIPE_NOT_APPLICABLE, forItem);
  }
  return *recipe;
}
// Takes all of a price or nothing. Ingredients without an item are paid with the default one.
void Pay(Visit& visit, const std::vector<Client::TRecipeIngredient>& price, const std::string& defaultItem = "");

}  // namespace Quib::Samples
