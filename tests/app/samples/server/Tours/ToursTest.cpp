// The whole game is played: what players did is done again, each recording on a new phone, from its first start over home
// and back. Together they show every screen.
#include "app/samples/game/Tours.h"

#include <ostream>

#include "app/samples/game/Hands.h"
#include "app/samples/game/UnseenBattle.h"
#include "app/samples/server/SampleGame.h"
#include "engine/files/Files.h"
#include "sdk/qa/PandrelTestRunner.h"
#include "tests/support/Living.h"
#include "tests/support/TestFolder.h"
#include "tests/support/UnknownNames.h"

namespace Quib {
namespace {

using States = std::vector<std::string>;
struct Tour {
  std::string Recording;
  States Shown;
};
void PrintTo(const Tour& tour, std::ostream* stream) { *stream << tour.Recording; }

// Which recording shows which UI states. Each state stands once, in the recording of its feature.
const std::vector<Tour> _tours{
    {"accounts",
     {"ACCOUNT_BIND_ERROR", "CHOOSE_YOUR_NAME_POPUP", "CONFLICT_DOUBLE_CHECK_POPUP", "CONFLICT_RESOLUTION_POPUP",
      "CONNECT_GAMECENTER", "CONNECT_GOOGLEPLAY", "MANUAL_CONNECT", "MANUAL_CONNECT_ARE_YOU_SURE", "QUIT_GAME"}},
    {"alliance",
     {"ALLIANCE_EDIT_POPUP", "ALLIANCE_KICKOUT", "ALLIANCE_KICK_FEEDBACK", "ALLIANCE_PLAYER_INFO",
      "ALLIANCE_POPUP_REQUEST_CONFIRMATION", "ALLIANCE_POPUP_REQUEST_LIST", "ALLIANCE_ROLE_POPUP"}},
    {"arena",
     {"ARENA_TOURNAMENT_BATTLE_POPUP", "ARENA_TOURNAMENT_GENERAL_INFO", "ARENA_TOURNAMENT_HUB",
      "ARENA_TOURNAMENT_INFO_POPUP", "ARENA_TOURNAMENT_LOBBY", "ARENA_TOURNAMENT_LOG",
      "ARENA_TOURNAMENT_LOG_INFO_POPUP", "ARENA_TOURNAMENT_MATCHMAKING", "END_MATCH_ARENA"}},
    {"arena_claim", {"RANKING_LEADERBOARDS"}},
    {"bank",
     {"BANK_MANAGER_POPUP", "CONFIRMATION_POPUP", "NO_DEFENDERS", "REWARD_TOOLTIP_BACKGROUND_BLOCKER",
      "SET_DEFENDERS"}},
    {"battle",
     {"CAMPAIGN", "CHAPTERS", "END_MATCH_CAMPAIGN", "LOADING_01", "SET_ATTACKERS", "SURRENDER_POPUP", "VADOV",
      "VADOV_SETTINGS_MENU"}},
    {"boosts",
     {"STAT_BOOST_ATTRIBUTES_MENU", "STAT_BOOST_GLOBAL_MENU", "STAT_BOOST_MAIN_MENU", "STAT_BOOST_POPUP",
      "STAT_BOOST_TOONS_MENU", "STAT_BOOST_UPGRADE_MENU", "STAT_BOOST_V2_MAIN_MENU"}},
    {"calendar", {"CALENDAR_COMING_SOON_POPUP", "CALENDAR_EXPIRED_POPUP", "LOGIN_CALENDAR"}},
    {"campaign", {"AUTO_WIN_MESSAGE_POPUP", "MULTIPLE_AUTO_WIN_POPUP"}},
    {"errors",
     {"ARE_YOU_SURE", "ERROR_CUSTOMER_SERVICE_POPUP", "GENERIC_MESSAGE_POPUP_LAYER_2", "GENERIC_MESSAGE_POPUP_LAYER_3",
      "GENERIC_MESSAGE_POPUP_LAYER_4", "MAINTENANCE_POPUP", "NON_CRITICAL_ERROR", "YES_NO_DIALOGUE_2"}},
    {"find",
     {"ATOM_CONVERSION_POPUP", "FIND_MULTIPLE_RESOURCES_POPUP", "INFO_REWARDS_SUMMARY",
      "PROMOTION_AVAILABLE_INFO_POPUP"}},
    {"finding",
     {"ALLIANCES_CONTENT", "ALLIANCE_CHECK_IN_POPUP", "ALLIANCE_CREATE", "ALLIANCE_CREATED", "ALLIANCE_ERROR",
      "ALLIANCE_JOINED_ACTIVITIES", "ALLIANCE_PROFILE_POPUP", "ALLIANCE_RECOMMENDED", "ALLIANCE_REQUEST_TO_JOIN",
      "ALLIANCE_SEARCH", "GENERIC_INFO_POPUP_ALLIANCE_CRATE", "TOP_ALLIANCES_POPUP"}},
    {"gadgets",
     {"GADGETS_BLOCK_SYSTEM_POPUP", "GADGETS_INVENTORY", "GADGETS_INVENTORY_FULL_POPUP", "GADGETS_LEVEL_UP_POPUP",
      "GADGETS_RECYCLE", "GADGETS_REMOVE_POPUP", "LOADING_ZIPPLET", "TOON_GADGET_INSPECT_POPUP"}},
    {"gifts",
     {"GIFT_GRAB", "GIFT_GRAB_BUST", "GIFT_GRAB_HIT_BLOCKER", "GIFT_GRAB_INFO_POPUP", "GIFT_GRAB_INTRO_POPUP",
      "GIFT_GRAB_LOGIN_POPUP", "GIFT_GRAB_PRIZE", "GIFT_GRAB_SUMMARY"}},
    {"goals",
     {"ACHIEVEMENTS", "BATTLE_PASS", "BATTLE_PASS_1", "BATTLE_PASS_OFFERS_POPUP", "DAILY_GOALS", "EVENT_QUESTS",
      "EVENT_QUESTS_1", "EVENT_QUESTS_2", "EVENT_QUESTS_3", "EVENT_QUESTS_4"}},
    {"heroes",
     {"BLOCKER_LOADING", "CHARACTER_EVOLUTION", "CHARACTER_SELECT_POPUP", "COLLECTION", "COLLECTION_STATS",
      "COLLECTION_STATS_FEATURED_TOON_POPUP", "COLLECTION_TEAMS", "COLLECTION_TEAMS_MANAGE",
      "POPUP_ADVANCED_CHARACTER_INFO", "PROMOTION_INFO_POPUP", "SKILL_DESCRIPTION_POPUP", "TEAM_EDITOR",
      "TEAM_EDITOR_CUSTOMIZE_POPUP"}},
    {"inbox", {"INBOX"}},
    {"info",
     {"BRAWL_RESTRICTIONS_INFO_POPUP", "GENERIC_INFO_POPUP_BANK_CRATE", "GENERIC_INFO_POPUP_CRATE",
      "GENERIC_INFO_POPUP_CRATE_INJECTION"}},
    {"intro", {"INTRO"}},
    {"leagues",
     {"LEADERBOARDS", "LEADERBOARDS_DEMOTION", "LEADERBOARDS_INDIVIDUAL_CONTRIBUTION", "LEADERBOARDS_INFO",
      "LEADERBOARDS_INFO_EVENTS", "LEADERBOARDS_INFO_MILESTONES", "LEADERBOARDS_PROMOTION"}},
    {"levelup", {"LEVEL_UP_POPUP"}},
    {"missions",
     {"IDLE_MISSION", "IDLE_MISSION_CHARACTER_SELECT", "IDLE_MISSION_POSSIBLE_REWARDS", "IDLE_MISSION_TRANSITION"}},
    {"news", {"IN_APP_MESSAGE_POPUP", "VIDEOS_ADS_POPUP"}},
    {"offers", {"INTERSTITIAL_POPUP", "PURCHASE_INTERSTITIAL"}},
    {"profile", {"BLOCKER", "EDIT_PLAYER_NAME", "PLAYER_PROFILE", "PLAYER_TITLES"}},
    {"raid",
     {"BATTLE_LOG", "CRATES_POPUP", "END_MATCH_COMPETITIVE", "GENERIC_INFO_POPUP_MATCHMAKING_CRATE",
      "GENERIC_INFO_POPUP_SOLO_STAR_CRATE", "PRIZE_BATTLE"}},
    {"rewards",
     {"CRATES_REWARD", "INFO_REWARDS_POPUP", "INFO_REWARD_SYSTEM_SUMMARY", "PROMOTION_REWARD_DUPLICATE_UPGRADE"}},
    {"settings", {"CPRA_POPUP", "DELETE_ACCOUNT_POPUP", "GAME_SETTINGS", "MANUAL_CLAIM", "REMOVE_SOCIAL_CONNECTION"}},
    {"shop",
     {"BUY_ENERGY_POPUP", "ERROR", "FIND_RESOURCES", "GAME_MODES", "GENERIC_INFO_POPUP_STORE",
      "GENERIC_MESSAGE_POPUP_LAYER_1", "INSUFFICIENT_GEMS", "MULTIPLE_PURCHASE_POPUP", "REWARD_SYSTEM_POPUP", "SHOP",
      "SHOP_BUILDINGS", "SHOP_GENERIC", "YES_NO_DIALOGUE"}},
    {"start", {"GDPR_EUROPE_POPUP", "HOME", "LOADING_INTRO", "TERMS_OF_SERVICE_POPUP"}},
    {"start_errors",
     {"CONNECTION_LOST", "FORCE_UPDATE", "LOADING_ERROR", "LOADING_MAINTENANCE_POPUP", "NO_INTERNET_POPUP",
      "PLAYER_BANNED", "STORAGE_ERROR"}},
    {"teams", {"CHARACTER_SELECT_TEAMS_POPUP", "DAILY_CHALLENGES", "SYNERGY_POPUP"}},
    {"tools", {"END_MATCH_BATTLE_SANDBOX", "END_MATCH_DAILY_CHALLENGES"}},
    {"totem", {"BRAWL_RESTRICTIONS_BATTLE_POPUP"}},
    {"tower",
     {"CHARACTER_HEAL_POPUP", "ENDURANCE_FIRST_REWARDS_POPUP", "ENDURANCE_TOWER", "ENDURANCE_TOWER_HUB",
      "ENDURANCE_TOWER_INFO_POPUP", "END_MATCH_ENDURANCE"}},
    {"war",
     {"ALLIANCE_WARS_BUFF_DESCRIPTION",
      "ALLIANCE_WARS_CELEBRATION",
      "ALLIANCE_WARS_CELEBRATION_REWARDS",
      "ALLIANCE_WARS_CHAT_POPUP",
      "ALLIANCE_WARS_ENEMY_NODE_POPUP",
      "ALLIANCE_WARS_ENLIST",
      "ALLIANCE_WARS_GENERIC_POPUP",
      "ALLIANCE_WARS_INVASION",
      "ALLIANCE_WARS_INVASION_RESULT",
      "ALLIANCE_WARS_LOADING_ZIPPLET",
      "ALLIANCE_WARS_MANAGE_NODE_TEAMS_POPUP",
      "ALLIANCE_WARS_MATCHUP",
      "ALLIANCE_WARS_OVERVIEW",
      "ALLIANCE_WARS_PLAYER_NODE_POPUP",
      "ALLIANCE_WARS_PREPARATION",
      "ALLIANCE_WARS_SEE_MEMBERS",
      "ALLIANCE_WARS_STORE",
      "ALLIANCE_WARS_TOTEM_POPUP_ATTACK",
      "ALLIANCE_WARS_TOTEM_POPUP_DEFENSE",
      "ALLIANCE_WARS_UPGRADE_BUFF",
      "ALLIANCE_WARS_WAR_LOG",
      "END_MATCH_ALLIANCE_WARS",
      "LOADING_ALLIANCE_WARS"}},
    {"wheel",
     {"GACHA", "GACHA_DROPS_ANIMATIONS", "GACHA_DROP_SUMMARY", "GENERIC_INFO_POPUP_GACHA_WHEEL", "PRIZE_CHARACTER",
      "PRIZE_JACKPOT", "PRIZE_MATERIAL"}},
    {"zaph",
     {"END_MATCH_ZAPH", "ZAPH_ACHIEVEMENTS", "ZAPH_EVENT", "ZAPH_EVENT_BATTLE_INFO_POPUP", "ZAPH_EVENT_HUB",
      "ZAPH_EVENT_INFO_POPUP"}},
};

// Only names: no screen belongs to them. Why:
const std::vector<std::pair<std::string, States>> _names{
    {"nothing shows on that layer", {"NONE", "NO_OVERLAY", "OVERLAY", "NO_BLOCKER"}},
    {"a skill's clip tells of it, and nobody listens",
     {"FADE_CIRCLE", "FADE_TOP_DOWN", "FADE_DOWN_TOP", "FADE_LEFT_RIGHT", "FADE_RIGHT_LEFT"}},
    {"the present state is compared with it, but nothing leads there",
     {"ALLIANCE_CRATE_INFO", "ALLIANCE_CRATE_INFO_SHORT", "ALLIANCE_JOINED_DETAILS", "ALLIANCE_SETTINGS",
      "BUILDING_UPGRADE", "CONNECTION_LOADING", "GAME_PAUSED", "LEVEL_UP_CONGRATS", "PRIZE_CRATE", "RECOVER_ACCOUNT",
      "VADOV_TIME"}},
    {"another screen has taken its place",
     {"CHARACTER_LEVEL_UP", "CHARACTER_MISSIONS", "CHARACTER_SELECTED", "COLLECTION_RESUME",
      "COLLECTION_STATS_RPS_INFO", "IDFA_MESSAGE_POPUP", "IDLE_MISSION_FAST_REWARDS", "IMPORTING_ACCOUNT_POPUP",
      "MISSION_BUILD", "NOT_ENOUGH_ACTION_POINTS", "OUT_OF_BATTLE_ENERGY", "QUESTS_CLAIM_BLOCKER", "QUIT_BATTLE",
      "TERMS_PRIVACY", "VIDEOS_ADS_TRACKING_PERMISSION_POPUP", "WAIT_CITY_BUILDER"}},
};

struct NewPhone : testing::Test, Hands {
  TestFolder Phone;
  std::optional<Samples::SampleGame> Game;

  NewPhone() {
    UnseenBattle::IsStageSeen = true;
    Game.emplace(Phone.Path, false);
  }
  ~NewPhone() override { Game.reset(); }  // while its phone is there
};

struct ToursTest : NewPhone, testing::WithParamInterface<Tour> {
  std::set<std::string> NamesOfNobody;

  ToursTest() {
    if (const char* pictures = std::getenv("PICTURES")) {
      Kestrix::Pandrel::PandrelTestRunner::PictureFolder = Engine::Files::Inside(pictures, GetParam().Recording);
    }
    Morvent::UIManager::Instance().OnBeforeViewStateChange.Add(
        [this](const std::string& left, const auto&, int32_t, const auto&) {
          const bool isEverywhere = left == "HOME" || left == "VADOV";  // AllScreensTest looks at these two
          if (!isEverywhere) NamesOfNobody.merge(UnknownNamesIn(left));
        });
  }
};

TEST_P(ToursTest, LeadsFromHomeAndBack) {
  const auto& [recording, shown] = GetParam();
  ScreensSeen seen;
  ASSERT_EQ(PlayTour(TheWayHome, seen), "") << Texts();
  if (recording != TheWayHome) EXPECT_EQ(PlayTour(recording, seen), "") << Texts();
  EXPECT_TRUE(Sees("HOME")) << Texts();
  for (const std::string& state : shown) {
    EXPECT_TRUE(seen.States.contains(state)) << "Its screen has not come: " << state;
  }
  EXPECT_EQ(seen.KeysShown, std::set<std::string>());
  EXPECT_EQ(NamesOfNobody, std::set<std::string>());
}
INSTANTIATE_TEST_SUITE_P(Each, ToursTest, testing::ValuesIn(_tours),
                         [](const auto& info) { return info.param.Recording; });

// Of those that can be played again as they are. Lists grow with what he gets; after three rounds he has it all.
struct RoundsTest : NewPhone, testing::WithParamInterface<const char*> {};
TEST_P(RoundsTest, ALaterOneLeavesNoMoreBehind) {
  ScreensSeen seen;
  ASSERT_EQ(PlayTour(TheWayHome, seen), "") << Texts();
  std::pair<size_t, int32_t> third;
  for (int32_t round = 1; round <= 6; ++round) {
    ASSERT_EQ(PlayTour(GetParam(), seen), "") << Texts();
    if (round == 3) third = CountLiving();
  }
  EXPECT_EQ(CountLiving(), third);
}
INSTANTIATE_TEST_SUITE_P(Of, RoundsTest,
                         testing::Values("accounts", "boosts", "missions", "news", "teams"),
                         [](const auto& info) { return info.param; });

TEST(WholeGameTest, EachStateHasItsTour) {
  States told, recordings;
  for (const auto& [reason, states] : _names) told.insert(told.end(), states.begin(), states.end());
  for (const Tour& tour : _tours) {
    recordings.push_back(tour.Recording);
    told.insert(told.end(), tour.Shown.begin(), tour.Shown.end());
  }
  States known;
  std::istringstream code(Engine::Files::ReadText("source/Game/Screens/UIStateConstants.h"));
  for (std::string name; std::getline(code, name, '"') && std::getline(code, name, '"');) known.push_back(name);
  std::ranges::sort(told);
  std::ranges::sort(known);
  States either;  // too often, or not at all
  std::ranges::set_symmetric_difference(told, known, std::back_inserter(either));
  EXPECT_EQ(either, States());
  EXPECT_EQ(recordings, Kestrix::Pandrel::PandrelTest::Names());
}

}  // namespace
}  // namespace Quib
