#pragma once

#include <cstdint>
#include <string>

namespace Quib {

enum class EStateInAlliance : int32_t;

// Where a player belongs: what all features may ask of the alliance among his items.
struct AllianceMembership {
  std::string AllianceId;    // what requests call the alliance; "": none
  EStateInAlliance State{};  // also says whether the player has left it

  bool operator==(const AllianceMembership&) const = default;
};

}  // namespace Quib
