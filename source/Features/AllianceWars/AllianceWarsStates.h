#pragma once

namespace Quib {

// The UI states of this feature that code names.
struct AllianceWarsStates {
  static constexpr const char* ALLIANCE_WARS_PLAYER_NODE_POPUP = "ALLIANCE_WARS_PLAYER_NODE_POPUP";
  static constexpr const char* ALLIANCE_WARS_ENEMY_NODE_POPUP = "ALLIANCE_WARS_ENEMY_NODE_POPUP";
  static constexpr const char* ALLIANCE_WARS_MANAGE_NODE_TEAMS_POPUP = "ALLIANCE_WARS_MANAGE_NODE_TEAMS_POPUP";
  static constexpr const char* ALLIANCE_WARS_OVERVIEW = "ALLIANCE_WARS_OVERVIEW";
  static constexpr const char* ALLIANCE_WARS_UPGRADE_BUFF = "ALLIANCE_WARS_UPGRADE_BUFF";
  static constexpr const char* ALLIANCE_WARS_CELEBRATION_REWARDS = "ALLIANCE_WARS_CELEBRATION_REWARDS";
  static constexpr const char* ALLIANCE_WARS_LOADING_ZIPPLET = "ALLIANCE_WARS_LOADING_ZIPPLET";
  static constexpr const char* ALLIANCE_WARS_WAR_LOG = "ALLIANCE_WARS_WAR_LOG";
  static constexpr const char* ALLIANCE_WARS_GENERIC_POPUP = "ALLIANCE_WARS_GENERIC_POPUP";
  static constexpr const char* ALLIANCE_WARS_SEE_MEMBERS = "ALLIANCE_WARS_SEE_MEMBERS";
  static constexpr const char* ALLIANCE_WARS_TOTEM_POPUP_ATTACK = "ALLIANCE_WARS_TOTEM_POPUP_ATTACK";
  static constexpr const char* ALLIANCE_WARS_TOTEM_POPUP_DEFENSE = "ALLIANCE_WARS_TOTEM_POPUP_DEFENSE";
  static constexpr const char* ALLIANCE_WARS_BUFF_DESCRIPTION = "ALLIANCE_WARS_BUFF_DESCRIPTION";
  static constexpr const char* END_MATCH_ALLIANCE_WARS = "END_MATCH_ALLIANCE_WARS";
};

}  // namespace Quib
