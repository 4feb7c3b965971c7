#pragma once

#include <string>
#include <unordered_map>
#include <vector>

#include "engine/assets/Resources.h"
#include "engine/core/Error.h"
#include "framework/UI/UIManager.h"
#include "source/Game/Screens/UILayerConstants.h"
#include "source/Game/Screens/UISceneBinder.h"

// Screens that the game already leads to and nobody has built yet. Without a layer a player stays where he is, so a test
// that follows him there says which of them it needs. Once a screen is there, its feature's own file tells the layer.
struct ComingScreens {
  static void Register(const std::vector<std::string>& states) {
    for (const std::string& state : states) {
      const auto known = Layers().find(state);
      if (known == Layers().end())
        throw Engine::ArgumentError("Nobody has told on which layer " + state + " will lie.");
      if (!IsThere(state)) Morvent::UIManager::Instance().RegisterState(known->second, state);
    }
  }

 private:
  static bool IsThere(const std::string& state) {
    return std::ranges::any_of(Engine::Resources::LoadEach<Quib::UISceneBinderConfig>("screens"),
                               [&](const auto* feature) {
                                 return std::ranges::count(feature->SceneMap, state, &Quib::UISceneMap::UIState) > 0;
                               });
  }
  static const std::unordered_map<std::string, int32_t>& Layers() {
    using Places = Quib::UILayerConstants;
    static const std::unordered_map<std::string, int32_t> layers{
        {"ACHIEVEMENTS", 0},
        {"ALLIANCES_CONTENT", 0},
        {"ALLIANCE_JOINED_ACTIVITIES", 0},
        {"ALLIANCE_WARS_CELEBRATION", 0},
        {"ALLIANCE_WARS_ENLIST", 0},
        {"ALLIANCE_WARS_INVASION", 0},
        {"ALLIANCE_WARS_PREPARATION", 0},
        {"ALLIANCE_WARS_STORE", 0},
        {"ARENA_TOURNAMENT_HUB", 0},
        {"ARENA_TOURNAMENT_LOBBY", 0},
        {"CAMPAIGN", 0},
        {"CHAPTERS", 0},
        {"COLLECTION", 0},
        {"COLLECTION_STATS", 0},
        {"DAILY_CHALLENGES", 0},
        {"DAILY_GOALS", 0},
        {"ENDURANCE_TOWER", 0},
        {"ENDURANCE_TOWER_HUB", 0},
        {"END_MATCH_ALLIANCE_WARS", 0},
        {"END_MATCH_ARENA", 0},
        {"END_MATCH_CAMPAIGN", 0},
        {"END_MATCH_COMPETITIVE", 0},
        {"END_MATCH_DAILY_CHALLENGES", 0},
        {"END_MATCH_ENDURANCE", 0},
        {"END_MATCH_ZAPH", 0},
        {"EVENT_QUESTS", 0},
        {"GACHA", 0},
        {"INTRO", 0},
        {"LEADERBOARDS", 0},
        {"SET_ATTACKERS", 0},
        {"SET_DEFENDERS", 0},
        {"SHOP", Places::SHOP_LAYER},
        {"SHOP_GENERIC", Places::SHOP_LAYER},
        {"TEAM_EDITOR", 0},
        {"VADOV", 0},
        {"ZAPH_EVENT", 0},
        {"ZAPH_EVENT_HUB", 0},
        {"ALLIANCE_CHECK_IN_POPUP", Places::ALLIANCE_CHECK_IN_POPUP},
        {"ALLIANCE_CREATED", 1},
        {"ALLIANCE_EDIT_POPUP", Places::ALLIANCE_EDIT_POPUP_LAYER},
        {"ALLIANCE_KICK_FEEDBACK", Places::ALLIANCE_KICKOUT_FEEDBACK_LAYER},
        {"ALLIANCE_WARS_ENEMY_NODE_POPUP", Places::ALLIANCE_WARS_NODE_POPUP},
        {"ALLIANCE_WARS_SEE_MEMBERS", Places::ALLIANCE_WARS_SEE_MEMBERS_LAYER},
        {"ALLIANCE_WARS_TOTEM_POPUP_ATTACK", 1},
        {"BANK_MANAGER_POPUP", 1},
        {"BUY_ENERGY_POPUP", 1},
        {"CALENDAR_EXPIRED_POPUP", 1},
        {"CHARACTER_SELECT_POPUP", Places::CHARACTER_SELECTION_POPUP},
        {"CRATES_POPUP", Places::CRATE_POPUP_LAYER},
        {"GENERIC_MESSAGE_POPUP_LAYER_1", 1},
        {"INSUFFICIENT_GEMS", 1},
        {"INTERSTITIAL_POPUP", Places::INTERSTITIAL_POPUP_LAYER},
        {"IN_APP_MESSAGE_POPUP", 1},
        {"LEADERBOARDS_DEMOTION", 1},
        {"LEADERBOARDS_INFO_EVENTS", 1},
        {"LEADERBOARDS_PROMOTION", 1},
        {"LOGIN_CALENDAR", 1},
        {"MULTIPLE_AUTO_WIN_POPUP", Places::MULTIPLE_AUTO_WIN_POPUP},
        {"PURCHASE_INTERSTITIAL", 1},
        {"RANKING_LEADERBOARDS", Places::RANKING_LEADERBOARDS_LAYER},
        {"TOP_ALLIANCES_POPUP", 1},
        {"ZAPH_EVENT_BATTLE_INFO_POPUP", 1},
        {"FIND_RESOURCES", 2},
        {"GIFT_GRAB_LOGIN_POPUP", 2},
        {"INFO_REWARDS_POPUP", Places::INFO_REWARDS_LAYER},
        {"REWARD_SYSTEM_POPUP", Places::REWARD_SYSTEM_LAYER},
        {"FIND_MULTIPLE_RESOURCES_POPUP", 3},
        {"BLOCKER", Places::BLOCKER_LOADING_LAYER},
        {"BLOCKER_LOADING", Places::BLOCKER_LOADING_LAYER},
    };
    return layers;
  }
};
