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

std::vector<Client::TSharedCrate>& CratesOf(Visit& visit);  // the player's, and those that he can still win back

// Gives the player what lies in a crate of that kind. No value: the item is no crate.
std::optional<std::vector<Client::TItemDrop>> GiveContents(Visit& visit, const std::string& itemId);
std::string GiveCrate(Visit& visit, const std::string& itemId);  // its id
void AddStars(Visit& visit, int32_t stars);                      // counts them for the crates that stars open
void FreeDefenders(Visit& visit);                                // of crates that can be opened by now

}  // namespace Quib::Samples
