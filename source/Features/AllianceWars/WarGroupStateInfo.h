#pragma once

#include <set>
#include <string>

namespace Quib {

// A war between alliances, as far as the player is in it.
struct WarGroupStateInfo {
  std::set<std::string> AlreadyUsedDefenders, AlreadyUsedAttackers;  // his characters
};

// A place on the map of a war, as it was set up.
struct WarNodeConfig {
  std::string Id;
};

}  // namespace Quib
