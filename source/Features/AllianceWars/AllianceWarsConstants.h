#pragma once

#include "engine/core/Math.h"

namespace Quib {

// Constants that the screens of the wars share. Each `Text` is the key of a text, unless its comment says otherwise.
struct AllianceWarsConstants {
  using Text = const char*;

  // ---- Nodes
  static constexpr Text NodeNameCentralBuff = "alliance_wars_node_name_centralbuff";
  static constexpr Text NodeNamePerimeterBuff = "alliance_wars_node_name_perimeterbuff";
  static constexpr Text NodeNameRelay = "alliance_wars_node_name_relay";
  static constexpr Text NodeNameStandard = "alliance_wars_node_name_standard";
  static constexpr Text NODE_MAXIMUM_ATTACK_LIMIT_REACHED = "alliance_wars_popup_nodeinfo_max_limit_reached";
  static constexpr Text NODE_BEATEN_MESSAGE = "alliance_wars_popup_nodeinfo_msg_disabled";
  static constexpr Text NodeAvailableMessage = "alliance_wars_popup_nodeinfo_msg_available";
  static constexpr Text NodeAlreadyBeingAssignedMessage = "alliance_wars_label_node_already_being_assigned";
  static constexpr Text NodeMaxDefendedMessage = "alliance_wars_popup_nodeinfo_msg_max_nodes_defended";
  static constexpr Text NodeRemoveDefendersPopupTitle = "node_remove_defenders_popup_title";
  static constexpr Text NodeRemoveDefendersPopupDesc = "node_remove_defenders_popup_desc";
  static constexpr Text NODE_TEAM_REMOVAL_POPUP_REMOVED_PLAYER_DESC_LOC_KEY =
      "alliance_wars_node_removal_popup_removed_player";
  static constexpr Text NODE_SAVE_BUTTON_TEXT = "alliance_wars_assign_structure_save_button";
  static constexpr Text NODE_OK_BUTTON_TEXT = "btn_ok";
  static constexpr Text NODE_UNLOCKED_BUTTON_TEXT = "alliance_wars_popup_nodeinfo_btn_unlock";
  static constexpr Text NODE_LOCKED_BUTTON_TEXT = "alliance_wars_popup_nodeinfo_btn_lock";
  static constexpr Text NODE_LOCKED_LABEL_NON_LEADER = "alliance_wars_popup_nodeinfo_label_non_leader";
  static constexpr Text POP_UP_NODE_AVAILABLE = "alliance_wars_popup_nodeinfo_msg_available";
  static constexpr Text NO_DEFENDER_ASSIGNED = "alliance_wars_no_defender_assigned_destroyed_node_label";
  static constexpr Text UNLOCK_POPUP_DESCRIPTION = "alliance_wars_unlock_popup_description";
  static constexpr Text LOCK_POPUP_DESCRIPTION = "alliance_wars_lock_popup_description";
  static constexpr Text NODE_ALREADY_ASSIGNED_TITLE = "alliance_wars_popup_node_already_being_assigned_title";
  static constexpr Text NODE_ALREADY_ASSIGNED_MESSAGE = "alliance_wars_popup_node_already_being_assigned_description";
  static constexpr Text POPUP_CONFIRM_KEY = "bt_ok";
  static constexpr Text NODE_UNDER_ATTACK = "alliance_wars_node_under_attack";
  static constexpr Text NODE_UNDER_ATTACK_BY_PLAYER = "alliance_wars_label_node_already_being_attacked";
  static constexpr Text NODE_POPUP_TEAMS_ASSIGNED_INFO = "alliance_wars_node_popup_teams_assigned_info";
  static constexpr Text NODE_POPUP_TEAMS_REMAINING_INFO = "alliance_wars_node_popup_teams_remaining_info";
  static constexpr Text NODE_POPUP_NUMBER_OF_DEFEATS = "alliance_wars_node_popup_defeated_text";
  static constexpr Text SELECT_STRUCTURE_FEEDBACK = "alliance_wars_select_structure_feedback";
  static constexpr Text STRUCTURE_ASSIGNED_FEEDBACK = "alliance_wars_structure_feedback_assigned";
  static constexpr Text TEAM_REMOVAL_CONFIRMATION_POPUP_CONFIRM_BUTTON_LOC_KEY =
      "alliance_wars_node_removal_popup_confirmation";
  static constexpr Text PLAYER_NODE_POPUP_TITLE = "alliance_wars_node_popup_structure_info";
  static constexpr Text PLAYER_NODE_POPUP_DEFENDED_LABEL = "alliance_wars_node_popup_enemy_defended";
  static constexpr Text ENEMY_NODE_POPUP_TITLE = "alliance_wars_node_popup_enemy_structure_info";
  static constexpr Text ITEM_NODE_POPUP_HIDDEN_TEAM_POWER = "alliance_wars_enemy_node_popup_team_power_hidden";
  static constexpr Text NODE_POPUP_BOMBS_BONUS_FORMATTER = "{0}<color=#06A800> + {1}</color>";  // a format, not a key

  // ---- Enlisting, phases
  static constexpr Text ALLIANCE_WARS_LABEL_ALLIANCE_ENLISTED = "alliance_wars_enlistment_status_title";
  static constexpr Text ALLIANCE_WARS_LABEL_WAITING_FOR_ENLISTMENT = "alliance_wars_enlistment_status_description";
  static constexpr Text ALLIANCE_WARS_LABEL_ENLIST_UNAVAILABLE_TITLE = "alliance_wars_enlist_unavailable_title";
  static constexpr Text ALLIANCE_WARS_LABEL_ENLIST_UNAVAILABLE_DESCRIPTION =
      "alliance_wars_enlist_unavailable_description";
  static constexpr Text ALLIANCE_WARS_LABEL_ENLISTED_DESCRIPTION = "alliance_wars_cannot_enlist_title";
  static constexpr Text ALLIANCE_WARS_LABEL_ROLE_CANNOT_ENLIST = "alliance_wars_cannot_enlist_descption";
  static constexpr Text MEMBERS_LIST_TITLE = "alliance_wars_members_list_title";
  static constexpr Text MEMBERS_LIST_DESCRIPTION = "alliance_wars_members_list_description";
  static constexpr Text WAR_ENDS_IN_MILESTONE_LABEL = "alliance_wars_war_ends_in_milestone_label";
  static constexpr Text ALLIANCE_WARS_TIMER_ENDS_IN = "alliance_wars_timer_ends_in";

  // ---- Store, overview
  static constexpr Text STORE_ALLIANCE_ATTACK_BUFFS_TITLE = "alliance_wars_store_attackbuffs_title";
  static constexpr Text STORE_ALLIANCE_ATTACK_BUFFS_SUBTITLE = "alliance_wars_store_attackbuffs_subtitle";
  static constexpr Text STORE_ALLIANCE_OFFERS_TITLE = "alliance_wars_store_offers_title";
  static constexpr Text STORE_ALLIANCE_OFFERS_SUBTITLE = "alliance_wars_store_offers_subtitle";
  static constexpr Text STORE_DEFENSE_BUFFS_LABEL_NOT_AVAILABLE =
      "alliance_wars_store_defensebuffs_label_not_available";
  static constexpr Text STORE_ATTACK_BUFFS_LABEL_NOT_AVAILABLE = "alliance_wars_store_attackbuffs_label_not_available";
  static constexpr Text FILTER_ALL_ALLIANCES = "alliance_wars_overview_contribution_label_all_alliances";

  // ---- How the popup of a node looks
  static constexpr Text PLAYER_NODE_ADD_TEAM_ANIMATION_NAME = "node_card_add_team";     // a clip
  static constexpr Text ENEMY_NODE_WIN_BATTLE_ANIMATION_NAME = "node_card_win_battle";  // a clip
  static constexpr float ENEMY_NODE_WIN_BATTLE_ANIMATION_DELAY = 0.5f;                  // seconds
  static constexpr float ITEM_NODE_POPUP_STARS_GRAY_CHANNEL_VALUE = 0.6f;
  static constexpr float ITEM_NODE_POPUP_STARS_NORMAL_CHANNEL_VALUE = 0.0f;
  static constexpr float ITEM_NODE_POPUP_FULL_ALPHA_CHANNEL_VALUE = 1.0f;
  static constexpr Engine::Color ItemNodePopupGrayColor{0.55f, 0.55f, 0.55f, 1};
  static constexpr Engine::Color ItemNodePopupNormalColor{202 / 255.0f, 148 / 255.0f, 92 / 255.0f, 1};
  static constexpr Engine::Color ItemNodePopupShieldGrayColor{1, 1, 1, 1};
  static constexpr Engine::Color ItemNodePopupShieldNormalColor{0, 0.5f, 0, 1};
};

}  // namespace Quib
