#pragma once

namespace Quib {

// The UI states of this feature that code names.
struct TeamsStates {
  static constexpr const char* SET_ATTACKERS = "SET_ATTACKERS";
  static constexpr const char* CONFIRMATION_POPUP = "CONFIRMATION_POPUP";
  static constexpr const char* CHARACTER_SELECTION_POPUP = "CHARACTER_SELECT_POPUP";
  static constexpr const char* CHARACTER_SELECTION_TEAMS_POPUP = "CHARACTER_SELECT_TEAMS_POPUP";
  static constexpr const char* SYNERGY_POPUP = "SYNERGY_POPUP";
  static constexpr const char* CHARACTER_HEAL_POPUP = "CHARACTER_HEAL_POPUP";
  static constexpr const char* TEAM_EDITOR = "TEAM_EDITOR";
};

}  // namespace Quib
