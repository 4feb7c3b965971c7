#pragma once

#include "app/samples/server/Answer.h"
#include "protocol/player_models.h"
#include "protocol/shared_crates.h"

namespace Quib::Samples {

// What a player owns: at first what Assets/Samples/game/inventory.json tells.
struct Inventory {
  Client::TListPlayerModelsResponse Items;
  std::vector<Client::TSharedCrate> Crates;

  Inventory();
};

// How many he has of an item of the catalogue: a currency, material, potion, token or character piece.
int32_t AmountOf(Visit& visit, const std::string& itemId);
// Gives him more, or takes some; the change goes out with the answer. Also experience, as "account_xp". A call that takes
// more than he has is refused.
void Give(Visit& visit, const std::string& itemId, int32_t amount);
void Take(Visit& visit, const std::string& itemId, int32_t amount);
void Drop(Visit& visit, const std::string& itemId, int32_t amount);  // gives it as a reward, which he is shown

}  // namespace Quib::Samples
