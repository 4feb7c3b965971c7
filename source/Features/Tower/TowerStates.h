#pragma once

namespace Quib {

// The UI states of this feature that code names.
struct TowerStates {
  static constexpr const char* ENDURANCE_TOWER_HUB = "ENDURANCE_TOWER_HUB";
  static constexpr const char* ENDURANCE_TOWER_INFO_POPUP = "ENDURANCE_TOWER_INFO_POPUP";
  static constexpr const char* ENDURANCE_FIRST_REWARDS_POPUP = "ENDURANCE_FIRST_REWARDS_POPUP";
  static constexpr const char* END_MATCH_ENDURANCE = "END_MATCH_ENDURANCE";
};

}  // namespace Quib
