#pragma once

#include <cstdint>
#include <string>

namespace Quib {

enum class EStateInAlliance : int32_t;

// Where the player belongs; the feature of alliances itself answers.
struct AllianceMembership {
  std::string AllianceId;    // "": none
  EStateInAlliance State{};  // also says whether the player has left it

  static AllianceMembership Current();
  bool operator==(const AllianceMembership&) const = default;
};

}  // namespace Quib
