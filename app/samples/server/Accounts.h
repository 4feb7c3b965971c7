#pragma once

#include <string>

namespace Quib::Samples {

struct World;

// All accounts elsewhere that are known belong to that player, who is made if there is none.
void GiveAccountsTo(World& world, const std::string& playerId);

struct Residence {  // of all who ask
  bool IsInEU = true;
};

}  // namespace Quib::Samples
