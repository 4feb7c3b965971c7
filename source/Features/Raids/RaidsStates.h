#pragma once

namespace Quib {

// The UI states of this feature that code names.
struct RaidsStates {
  static constexpr const char* BATTLE_LOG = "BATTLE_LOG";
  static constexpr const char* BRAWL_RESTRICTIONS_BATTLE_POPUP = "BRAWL_RESTRICTIONS_BATTLE_POPUP";
  static constexpr const char* END_MATCH_COMPETITIVE = "END_MATCH_COMPETITIVE";
};

}  // namespace Quib
