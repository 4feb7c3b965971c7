#pragma once

#include <string>

namespace Quib::Samples {

struct World;

// Links all known accounts at other providers with that player, who is made if there is none.
void GiveAccountsTo(World& world, const std::string& playerId);

struct Residence {  // of all players who ask
  bool IsInEU = true;
};

}  // namespace Quib::Samples
