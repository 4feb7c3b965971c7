#pragma once

#include "app/samples/server/Answer.h"
#include "protocol/item_drops.h"
#include "protocol/shared_crates.h"

namespace Quib::Samples {

// A player's crates: at first the three in the delivery slots.
struct PlayerCrates {
  std::vector<Client::TSharedCrate> All;

  PlayerCrates();
};

std::vector<Client::TSharedCrate>& CratesOf(Visit& visit);  // including stolen ones that can still be won back

// Gives the player the contents of a crate of that kind. Returns nothing if the item is no crate.
std::optional<std::vector<Client::TItemDrop>> GiveContents(Visit& visit, const std::string& itemId);
std::string GiveCrate(Visit& visit, const std::string& itemId);  // returns the crate's id
void AddStars(Visit& visit, int32_t stars);                      // counts them towards the star crates
void FreeDefenders(Visit& visit);                                // those of crates that are ready to be opened

}  // namespace Quib::Samples
