#pragma once

#include <array>

namespace Quib {

// The names of the UI states, as the code uses them. Which views answer to a name is authored.
struct UIStateConstants {
  static constexpr const char* EVENT_QUESTS = "EVENT_QUESTS";
  static constexpr const char* EVENT_QUESTS_1 = "EVENT_QUESTS_1";
  static constexpr const char* EVENT_QUESTS_2 = "EVENT_QUESTS_2";
  static constexpr const char* EVENT_QUESTS_3 = "EVENT_QUESTS_3";
  static constexpr const char* EVENT_QUESTS_4 = "EVENT_QUESTS_4";
  static constexpr const char* NON_CRITICAL_ERROR = "NON_CRITICAL_ERROR";
  static constexpr const char* NONE = "NONE";
  static constexpr const char* ERROR = "ERROR";
  static constexpr const char* LOADING_ERROR = "LOADING_ERROR";
  static constexpr const char* STORAGE_ERROR = "STORAGE_ERROR";
  static constexpr const char* MAINTENANCE_POPUP = "MAINTENANCE_POPUP";
  static constexpr const char* LOADING_MAINTENANCE_POPUP = "LOADING_MAINTENANCE_POPUP";
  static constexpr const char* SET_DEFENDERS = "SET_DEFENDERS";
  static constexpr const char* CRATES_POPUP = "CRATES_POPUP";
  static constexpr const char* BANK_MANAGER_POPUP = "BANK_MANAGER_POPUP";
  static constexpr const char* PRIZE_BATTLE = "PRIZE_BATTLE";
  static constexpr const char* CAMPAIGN = "CAMPAIGN";
  static constexpr const char* DAILY_GOALS = "DAILY_GOALS";
  static constexpr const char* ACHIEVEMENTS = "ACHIEVEMENTS";
  static constexpr const char* HOME = "HOME";
  static constexpr const char* LEVEL_UP_POPUP = "LEVEL_UP_POPUP";
  static constexpr const char* VADOV = "VADOV";
  static constexpr const char* LOADING_01 = "LOADING_01";
  static constexpr const char* BLOCKER_LOADING = "BLOCKER_LOADING";
  static constexpr const char* RECOVER_ACCOUNT = "RECOVER_ACCOUNT";
  static constexpr const char* NO_INTERNET_POPUP = "NO_INTERNET_POPUP";
  static constexpr const char* PLAYER_BANNED = "PLAYER_BANNED";
  static constexpr const char* SHOP_GENERIC = "SHOP_GENERIC";
  static constexpr const char* END_MATCH_ANY = "END_MATCH_*";  // the end of a battle, whatever its mode
  static constexpr const char* END_MATCH_CAMPAIGN = "END_MATCH_CAMPAIGN";
  static constexpr const char* INTRO = "INTRO";
  static constexpr const char* CONNECTION_LOADING = "CONNECTION_LOADING";
  static constexpr const char* CRATES_REWARD = "CRATES_REWARD";
  static constexpr const char* LEVEL_UP_CONGRATS = "LEVEL_UP_CONGRATS";
  static constexpr const char* ARE_YOU_SURE = "ARE_YOU_SURE";
  static constexpr const char* CHOOSE_YOUR_NAME_POPUP = "CHOOSE_YOUR_NAME_POPUP";
  static constexpr const char* BLOCKER = "BLOCKER";
  static constexpr const char* GAME_SETTINGS = "GAME_SETTINGS";
  static constexpr const char* GAME_PAUSED = "GAME_PAUSED";
  static constexpr const char* LOADING_ZIPPLET = "LOADING_ZIPPLET";
  static constexpr const char* QUIT_GAME = "QUIT_GAME";
  static constexpr const char* LOADING_INTRO = "LOADING_INTRO";
  static constexpr const char* ALLIANCE_CREATED = "ALLIANCE_CREATED";
  static constexpr const char* ALLIANCE_ERROR = "ALLIANCE_ERROR";
  static constexpr const char* ALLIANCE_SETTINGS = "ALLIANCE_SETTINGS";
  static constexpr const char* ALLIANCE_CREATE = "ALLIANCE_CREATE";
  static constexpr const char* ALLIANCE_RECOMMENDED = "ALLIANCE_RECOMMENDED";
  static constexpr const char* ALLIANCE_JOINED_ACTIVITIES = "ALLIANCE_JOINED_ACTIVITIES";
  static constexpr const char* ALLIANCE_JOINED_DETAILS = "ALLIANCE_JOINED_DETAILS";
  static constexpr const char* ALLIANCE_CRATE_INFO_SHORT = "ALLIANCE_CRATE_INFO_SHORT";
  static constexpr const char* ALLIANCE_CRATE_INFO = "ALLIANCE_CRATE_INFO";
  static constexpr const char* ALLIANCE_SEARCH = "ALLIANCE_SEARCH";
  static constexpr const char* ALLIANCE_PROFILE_POPUP = "ALLIANCE_PROFILE_POPUP";
  static constexpr const char* ACTION_DIALOGUE = "YES_NO_DIALOGUE";
  static constexpr const char* ACTION_DIALOGUE_LAYER_2 = "YES_NO_DIALOGUE_2";
  static constexpr const char* ALLIANCE_PLAYER_INFO = "ALLIANCE_PLAYER_INFO";
  static constexpr const char* ALLIANCE_ROLE_POPUP = "ALLIANCE_ROLE_POPUP";
  static constexpr const char* ALLIANCE_KICKOUT = "ALLIANCE_KICKOUT";
  static constexpr const char* ALLIANCE_KICK_FEEDBACK = "ALLIANCE_KICK_FEEDBACK";
  static constexpr const char* FORCE_UPDATE = "FORCE_UPDATE";
  static constexpr const char* GENERIC_MESSAGE_POPUP_LAYER_1 = "GENERIC_MESSAGE_POPUP_LAYER_1";
  static constexpr const char* GENERIC_MESSAGE_POPUP_LAYER_2 = "GENERIC_MESSAGE_POPUP_LAYER_2";
  static constexpr const char* GENERIC_MESSAGE_POPUP_LAYER_3 = "GENERIC_MESSAGE_POPUP_LAYER_3";
  static constexpr const char* GENERIC_MESSAGE_POPUP_LAYER_4 = "GENERIC_MESSAGE_POPUP_LAYER_4";
  static constexpr const char* CONNECTION_LOST = "CONNECTION_LOST";
  static constexpr const char* PLAYER_TITLES = "PLAYER_TITLES";
  static constexpr const char* REWARD_TOOLTIP_BACKGROUND_BLOCKER = "REWARD_TOOLTIP_BACKGROUND_BLOCKER";
  static constexpr const char* ALLIANCE_WARS_ENLIST = "ALLIANCE_WARS_ENLIST";
  static constexpr const char* ALLIANCE_WARS_MATCHUP = "ALLIANCE_WARS_MATCHUP";
  static constexpr const char* ALLIANCE_WARS_PREPARATION = "ALLIANCE_WARS_PREPARATION";
  static constexpr const char* ALLIANCE_WARS_INVASION = "ALLIANCE_WARS_INVASION";
  static constexpr const char* ALLIANCE_WARS_CELEBRATION = "ALLIANCE_WARS_CELEBRATION";
  static constexpr const char* ALLIANCE_WARS_INVASION_RESULT = "ALLIANCE_WARS_INVASION_RESULT";
  static constexpr const char* ALLIANCE_WARS_STORE = "ALLIANCE_WARS_STORE";
  static constexpr const char* STAT_BOOST_MAIN_MENU = "STAT_BOOST_MAIN_MENU";
  static constexpr const char* STAT_BOOST_V2_MAIN_MENU = "STAT_BOOST_V2_MAIN_MENU";
  static constexpr const char* STAT_BOOST_TOONS_MENU = "STAT_BOOST_TOONS_MENU";
  static constexpr const char* STAT_BOOST_UPGRADE_MENU = "STAT_BOOST_UPGRADE_MENU";
  static constexpr const char* STAT_BOOST_POPUP = "STAT_BOOST_POPUP";
  static constexpr const char* STAT_BOOST_GLOBAL_MENU = "STAT_BOOST_GLOBAL_MENU";
  static constexpr const char* POPUP_ADVANCED_CHARACTER_INFO = "POPUP_ADVANCED_CHARACTER_INFO";
  static constexpr const char* STAT_BOOST_ATTRIBUTES_MENU = "STAT_BOOST_ATTRIBUTES_MENU";
  static constexpr const char* LOADING_ALLIANCE_WARS = "LOADING_ALLIANCE_WARS";
  static constexpr const char* ENDURANCE_TOWER = "ENDURANCE_TOWER";
  static constexpr const char* LOGIN_CALENDAR = "LOGIN_CALENDAR";
  static constexpr const char* GIFT_GRAB_HIT_BLOCKER = "GIFT_GRAB_HIT_BLOCKER";
  static constexpr const char* RANKING_LEADERBOARDS = "RANKING_LEADERBOARDS";
  static constexpr const char* LEADERBOARDS_PROMOTION = "LEADERBOARDS_PROMOTION";

  static constexpr std::array GENERIC_MESSAGE_POPUP_LAYERS{GENERIC_MESSAGE_POPUP_LAYER_1, GENERIC_MESSAGE_POPUP_LAYER_2,
                                                           GENERIC_MESSAGE_POPUP_LAYER_3,
                                                           GENERIC_MESSAGE_POPUP_LAYER_4};
  static constexpr std::array INTERSTITIAL_PROHIBITED_STATES{LOADING_INTRO, LOADING_01, LOADING_ALLIANCE_WARS,
                                                             END_MATCH_ANY, CRATES_POPUP};
  static constexpr std::array EVENT_QUEST_STATES{EVENT_QUESTS, EVENT_QUESTS_1, EVENT_QUESTS_2, EVENT_QUESTS_3,
                                                 EVENT_QUESTS_4};
};

}  // namespace Quib
