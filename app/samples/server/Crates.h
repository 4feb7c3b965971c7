#pragma once

#include "app/samples/server/Answer.h"
#include "protocol/item_drops.h"
#include "protocol/shared_crates.h"

namespace Quib::Samples {

// A player's crates: at first the three that lie in his delivery slots.
struct PlayerCrates {
  std::vector<Client::TSharedCrate> All;

  PlayerCrates();
};

// What lies in a crate of that kind is the player's. None: the item is no crate.
std::optional<std::vector<Client::TItemDrop>> GiveContents(Visit& visit, const std::string& itemId);
std::string GiveCrate(Visit& visit, const std::string& itemId);  // its id
void AddStars(Visit& visit, int32_t stars);                      // for the crates that they open
void FreeDefenders(Visit& visit);                                // whose crates can be opened by now

}  // namespace Quib::Samples
