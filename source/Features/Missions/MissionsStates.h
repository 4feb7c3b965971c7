#pragma once

namespace Quib {

// The UI states of this feature that code names.
struct MissionsStates {
  static constexpr const char* IDLE_MISSION = "IDLE_MISSION";
  static constexpr const char* IDLE_MISSION_TRANSITION = "IDLE_MISSION_TRANSITION";
  static constexpr const char* IDLE_MISSION_CHARACTER_SELECT = "IDLE_MISSION_CHARACTER_SELECT";
  static constexpr const char* IDLE_MISSION_POSSIBLE_REWARDS = "IDLE_MISSION_POSSIBLE_REWARDS";
};

}  // namespace Quib
