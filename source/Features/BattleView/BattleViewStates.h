#pragma once

namespace Quib {

// The UI states of this feature that code names.
struct BattleViewStates {
  static constexpr const char* VADOV_SETTINGS_MENU = "VADOV_SETTINGS_MENU";
  static constexpr const char* SURRENDER_POPUP = "SURRENDER_POPUP";
  static constexpr const char* END_MATCH_BATTLE_SANDBOX = "END_MATCH_BATTLE_SANDBOX";
};

}  // namespace Quib
