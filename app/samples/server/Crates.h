#pragma once

#include "app/samples/server/Answer.h"
#include "protocol/shared_crates.h"

namespace Quib::Samples {

// A player's crates: at first the three that lie in his delivery slots.
struct PlayerCrates {
  std::vector<Client::TSharedCrate> All;

  PlayerCrates();
};

std::string GiveCrate(Visit& visit, const std::string& itemId);  // its id
void FreeDefenders(Visit& visit);                                // whose crates can be opened by now

}  // namespace Quib::Samples
