#pragma once

#include <cstdint>

namespace Quib {

// The layers of the interface, by what the code shows there. Main screens lie on layer 0. Some names are those of
// states: always write them with the class.
struct UILayerConstants {
  static constexpr int32_t HOME_SCREEN_LAYER = 0;
  static constexpr int32_t SHOP_LAYER = 0;
  static constexpr int32_t LAYER_ZERO = 0;
  static constexpr int32_t CPRA_POPUP_LAYER = 0;

  static constexpr int32_t ARENA_INFO_POPUP_LAYER = 1;
  static constexpr int32_t LEVEL_UP_POPUP_LAYER = 1;
  static constexpr int32_t ALLIANCE_SETTINGS_LAYER = 1;
  static constexpr int32_t LAYER_ONE = 1;
  static constexpr int32_t ALLIANCE_KICKOUT_LAYER = 1;
  static constexpr int32_t ALLIANCE_KICKOUT_FEEDBACK_LAYER = 1;
  static constexpr int32_t INTERSTITIAL_POPUP_LAYER = 1;
  static constexpr int32_t VIDEOS_ADS_POPUP_LAYER = 1;
  static constexpr int32_t CRATE_POPUP_LAYER = 1;
  static constexpr int32_t ALLIANCE_PROFILE_POPUP_LAYER = 1;
  static constexpr int32_t ALLIANCE_EDIT_POPUP_LAYER = 1;
  static constexpr int32_t ALLIANCE_REQUEST_TO_JOIN_POPUP = 1;
  static constexpr int32_t WAR_ZONES_LAYER = 1;
  static constexpr int32_t ALLIANCE_WARS_OVERVIEW = 1;
  static constexpr int32_t ALLIANCE_WARS_SEE_MEMBERS_LAYER = 1;
  static constexpr int32_t STAT_BOOST_POPUP_LAYER = 1;
  static constexpr int32_t GACHA_DROP_SUMMARY = 1;
  static constexpr int32_t GACHA_DROPS_ANIMATIONS = 1;
  static constexpr int32_t CHARACTER_SELECTION_POPUP = 1;
  static constexpr int32_t VADOV_SETTINGS_MENU = 1;
  static constexpr int32_t SURRENDER_POPUP = 1;
  static constexpr int32_t CHARACTER_HEAL_POPUP = 1;
  static constexpr int32_t ENDURANCE_TOWER_INFO_POPUP = 1;
  static constexpr int32_t BATTLE_PASS_OFFERS_POPUP = 1;
  static constexpr int32_t FIND_RESOURCES_POPUP_LAYER = 1;
  static constexpr int32_t GIFT_GRAB_BUST = 1;
  static constexpr int32_t COLLECTION_TEAMS_MANAGE = 1;
  static constexpr int32_t TEAM_EDITOR_CUSTOMIZE_POPUP = 1;
  static constexpr int32_t MULTIPLE_AUTO_WIN_POPUP = 1;
  static constexpr int32_t MULTIPLE_PURCHASE_POPUP = 1;
  static constexpr int32_t ALLIANCE_CHECK_IN_POPUP = 1;
  static constexpr int32_t RANKING_LEADERBOARDS_LAYER = 1;
  static constexpr int32_t ALLIANCE_WARS_CELEBRATION_LAYER = 1;
  static constexpr int32_t ALLIANCE_WARS_NODE_POPUP = 1;
  static constexpr int32_t ALLIANCE_WARS_MANAGE_NODE_TEAMS_POPUP = 1;
  static constexpr int32_t ALLIANCE_WARS_GENERIC_POPUP = 1;
  static constexpr int32_t IDLE_MISSION_SELECTION_POPUP = 1;
  static constexpr int32_t IDLE_MISSION_POSSIBLE_REWARDS = 1;
  static constexpr int32_t IDLE_MISSION_TRANSITION = 1;
  static constexpr int32_t COLLECTION_STATS_FEATURED_TOON_POPUP_LAYER = 1;

  static constexpr int32_t INFO_REWARDS_LAYER = 2;
  static constexpr int32_t GENERIC_INFO_POPUP_LAYER = 2;  // over the popups of crates and banks
  static constexpr int32_t BRAWL_RESTRICTIONS_INFO_POPUP_LAYER = 2;
  static constexpr int32_t LAYER_TWO = 2;
  static constexpr int32_t LOADING_01_LAYER = 2;
  static constexpr int32_t ALLIANCE_REQUEST_TO_JOIN_ERROR_POPUP = 2;
  static constexpr int32_t INFO_REWARDS_SUMMARY_LAYER = 2;
  static constexpr int32_t REWARD_SYSTEM_LAYER = 2;
  static constexpr int32_t GIFT_GRAB_PRIZE = 2;
  static constexpr int32_t ALLIANCE_WARS_DEFENSE_BUFF_POPUP = 2;

  static constexpr int32_t LAYER_THREE = 3;
  static constexpr int32_t INFO_REWARD_SYSTEM_SUMMARY_LAYER = 3;

  static constexpr int32_t ALLIANCE_WARS_LOADING_ZIPPLET_LAYER = 5;
  static constexpr int32_t GIFT_GRAB_LOADING_ZIPPLET_LAYER = 5;

  static constexpr int32_t QUESTS_CLAIM_BLOCKER_LAYER = 6;
  static constexpr int32_t BLOCKER_LOADING_LAYER = 6;

  static constexpr int32_t LAYER_SEVEN = 7;
  static constexpr int32_t GAME_SETTINGS_LAYER = 7;
  static constexpr int32_t NO_DEFENDERS_POPUP_LAYER = 7;
  static constexpr int32_t ERROR_POPUP_LAYER = 7;
  static constexpr int32_t IMPORTING_ACCOUNT_POPUP_LAYER = 7;
  static constexpr int32_t DELETE_ACCOUNT_POPUP_LAYER = 7;
  static constexpr int32_t TERMS_OF_SERVICE_LAYER = 7;
  static constexpr int32_t GDPR_POPUP_LAYER = 7;

  static constexpr int32_t LOADING_ZIPPLET_LAYER_NUMBER = 8;
  static constexpr int32_t LAYER_EIGHT = 8;
  static constexpr int32_t ACCOUNT_CONFLICT_LAYER = 8;

  static constexpr int32_t REWARD_TOOLTIP_BACKGROUND_LAYER = 9;
  static constexpr int32_t GIFT_GRAB_HIT_BLOCKER = 9;
};

}  // namespace Quib
