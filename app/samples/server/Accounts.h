#pragma once

#include <string>

namespace Quib::Samples {

struct World;

// Links all known accounts at other providers with that player, and creates the player if necessary.
void LinkAccountsTo(World& world, const std::string& playerId);

struct Residence {  // applies to all players
  bool IsInEU = true;
};

}  // namespace Quib::Samples
