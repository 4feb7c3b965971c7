#pragma once

#include <cstdint>
#include <string>

namespace Quib {

enum class EStateInAlliance : int32_t;

// The player's alliance, as every feature may read it from the inventory.
struct AllianceMembership {
  std::string AllianceId;    // the id for requests; "": no alliance
  EStateInAlliance State{};  // also says whether the player has left it

  bool operator==(const AllianceMembership&) const = default;
};

}  // namespace Quib
