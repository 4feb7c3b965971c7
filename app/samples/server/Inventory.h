#pragma once

#include "app/samples/server/Endpoint.h"
#include "protocol/player_models.h"
#include "protocol/recipes.h"

namespace Quib::Samples {

// A player's items: at first those in Assets/Samples/game/inventory.json.
struct Inventory {
  Client::TListPlayerModelsResponse Items;
  std::map<std::string, int32_t> MaxBefore;  // by item: the highest amount before its last change

  Inventory();
};

// Returns how many the player has of an item in the catalogue: a currency, material, potion, token, character piece or
// bank.
int32_t AmountOf(ServerCall& call, const std::string& itemId);
int32_t AmountOf(World& world, ServerPlayer& player, const std::string& itemId);
int32_t HighestAmountOf(World& world, ServerPlayer& player, const std::string& itemId);  // ever owned by the player
// These functions send the change along with the response. `Take` and `TakeEnergy` refuse the call if the player has
// too little. `Give` also accepts experience, as "account_xp", and negative amounts, which it doesn't check.
void Give(ServerCall& call, const std::string& itemId, int32_t amount);
void Take(ServerCall& call, const std::string& itemId, int32_t amount);
void TakeEnergy(ServerCall& call, const std::string& energyId, int32_t amount);
void Drop(ServerCall& call, const std::string& itemId, int32_t amount);  // gives it as a reward, which the game shows
// Makes the game show these items as rewards. The player must already have them.
void ShowDrops(ServerCall& call, const std::vector<Client::TItemDrop>& given);

// Returns the catalogue's recipe. Refuses the call if it can't be used for that item.
template <class Recipes>
const auto& RecipeFor(const Recipes& recipes, const std::string& id, const std::string& forItem) {
  const auto recipe = std::ranges::find_if(recipes, [&](const auto& one) { return one.Id == id; });
  if (recipe == recipes.end()) ServerCall::Refuse(Client::TECustomErrorType::ERROR_RECIPE_INVALID_PARAMETERS, id);
  const std::vector<std::string>& items = recipe->ApplicableTo;
  if (!items.empty() && std::ranges::find(items, forItem) == items.end()) {
    ServerCall::Refuse(Client::TECustomErrorType::ERROR_RECIPE_NOT_APPLICABLE, forItem);
  }
  return *recipe;
}
// Takes the whole price or nothing. For ingredients without an item the default one is taken.
void Pay(ServerCall& call, const std::vector<Client::TRecipeIngredient>& price, const std::string& defaultItem = "");

}  // namespace Quib::Samples
