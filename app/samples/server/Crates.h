#pragma once

#include "app/samples/server/Endpoint.h"
#include "protocol/item_drops.h"
#include "protocol/shared_crates.h"

namespace Quib::Samples {

// A player's crates: at first the three in the delivery slots.
struct PlayerCrates {
  std::vector<Client::TSharedCrate> All;

  PlayerCrates();
};

std::vector<Client::TSharedCrate>& CratesOf(ServerCall& call);  // including stolen ones that can still be won back

// Gives the player the contents of a crate of that kind. Returns nothing if the item is no crate.
std::optional<std::vector<Client::TItemDrop>> GiveContents(ServerCall& call, const std::string& itemId);
std::string GiveCrate(ServerCall& call, const std::string& itemId);  // returns the crate's id
void AddStars(ServerCall& call, int32_t stars);                      // counts them towards the star crates
void FreeDefenders(ServerCall& call);                                // those of crates that are ready to be opened

}  // namespace Quib::Samples
