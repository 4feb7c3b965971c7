#pragma once

#include <array>

namespace Quib {

// The UI states of this feature that code names.
struct GoalsStates {
  static constexpr const char* BATTLE_PASS = "BATTLE_PASS";
  static constexpr const char* BATTLE_PASS_1 = "BATTLE_PASS_1";
  static constexpr const char* BATTLE_PASS_OFFERS_POPUP = "BATTLE_PASS_OFFERS_POPUP";

  static constexpr std::array BATTLE_PASS_STATES{BATTLE_PASS, BATTLE_PASS_1};
};

}  // namespace Quib
