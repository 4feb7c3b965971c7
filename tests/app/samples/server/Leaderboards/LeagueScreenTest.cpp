// The screen of the leagues: browsing them, payouts, and the end of a season.
#include <random>

#include "source/Common/Util/StringUtils.h"
#include "source/Features/Arena/Lobby/ArenaTournamentItemViewModel.h"
#include "source/Features/Home/TopBar/TopCurrenciesViewModel.h"
#include "source/Features/Leaderboards/EventLeaderboardFacade.h"
#include "source/Features/Leaderboards/LeaderboardFacade.h"
#include "source/Features/Leaderboards/Leagues/CompetitiveLeaderboardViewModel.h"
#include "source/Features/Leaderboards/Leagues/LeaderboardCompetitorsViewModel.h"
#include "source/Features/Leaderboards/Leagues/LeaderboardItemViewModel.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Catalogue/Models/GIModel.h"
#include "source/Game/Catalogue/Models/GIReward.h"
#include "source/Game/Catalogue/Models/RewardDrop.h"
#include "source/Game/Services/ServiceLookup.h"
#include "source/Game/TopBar/TopBarPreviewFacade.h"
#include "tests/support/PlayedModes.h"
#include "tests/support/RandomLives.h"

namespace Quib {
namespace {

using Samples::Fault;

struct LeagueScreenTest : PlayedModes {
  void SetUp() override { ASSERT_TRUE(Begin(Midnight + 20 * Hour)); }

  void Open(PlayerFeatureType feature = PlayerFeatureType::Leaderboards) {
    ASSERT_TRUE(App->FramesUntil([] { return The<LeaderboardFacade>()->Initialized; }));
    The<EventLeaderboardFacade>()->GoToCompetitiveLeaderboard(feature);
    ASSERT_TRUE(App->FramesUntil([] { return CanSee("LEADERBOARDS") && IsFull(); })) << Texts();
    Wait(1);
  }
  static CompetitiveLeaderboardViewModel* Page() {
    const auto pages = Engine::Scenes::FindAll<CompetitiveLeaderboardViewModel>();
    const auto shown = std::ranges::find_if(pages, [](const auto* page) { return page->IsShown(); });
    return shown == pages.end() ? nullptr : *shown;
  }
  static bool IsFull() {  // no loading animation is visible
    const auto* page = Page();
    const auto blocks = Engine::Scenes::FindAll<LeaderboardCompetitorsViewModel>();
    return page && page->ShowButtonsBinding && !page->IsLoadingBadgeData && !page->IsLoadingRewards &&
           std::ranges::none_of(blocks, [](const auto* block) { return block->IsLoading.Value(); });
  }
  // Checks that the buttons and the players belong to the named league.
  static void Check() {
    const auto leagues = The<LeaderboardFacade>();
    const auto& page = *Page();
    const std::string board = leagues->GetLeaderboardId(page.IsArenaLeaderboard ? PlayerFeatureType::ArenaTournaments
                                                                                : PlayerFeatureType::Leaderboards);
    int32_t index = 0;
    while (leagues->GetLeagueByIndex(board, index)->LeagueNameLocalizationKey != page.LeagueName.Value()) ++index;
    const auto league = leagues->GetLeagueByIndex(board, index);
    EXPECT_EQ(page.EnableMyLeagueButtonBinding, league->LeagueId != leagues->GetPlayerLeagueId(board));
    EXPECT_EQ(page.EnableUpButtonBinding, !league->NextLeagueId.empty());
    const int32_t maximum =
        index == 0 ? 1271 : league->MinRankTrophies + 390;  // 1271: the trophies of the best resident
    const std::string best = StringUtils::ToUnitPresentationCommaOnly(maximum);
    EXPECT_TRUE(std::ranges::any_of(Engine::Scenes::FindAll<LeaderboardItemViewModel>(), [&best](const auto* row) {
      return row->HasValidData && row->PositionBinding == 1 && row->TrophiesBinding == best;
    })) << page.LeagueName.Value();
  }
  void Turn(const std::string& button) {
    Tap(button);
    ASSERT_TRUE(App->FramesUntil([] { return IsFull(); })) << button;
    Wait(1);
  }
};

TEST_F(LeagueScreenTest, ThePlayerCanBrowseTheLeagues) {
  Open();
  EXPECT_TRUE(CanRead("Bronze league") && CanRead("Robin") && CanRead("40/10,000")) << Texts();
  Turn("Up");
  EXPECT_TRUE(CanRead("Silver league") && CanRead("A reward awaits you here")) << Texts();
  Turn("Top league");
  EXPECT_TRUE(CanRead("Golden league") && !CanTap("Top league")) << Texts();
  Turn("Up");  // there is no higher league
  EXPECT_TRUE(CanRead("Golden league")) << Texts();
  Turn("Down");
  Tap("Info");
  Wait(2);
  EXPECT_TRUE(CanRead("Rewards in the silver league") && CanRead("Rank 1")) << Texts();
  // Explains the league.
  EXPECT_TRUE(Texts().find("Win raids for trophies") != std::string::npos) << Texts();
  PressBackKey();
  Wait(1);
  Turn("My league");
  EXPECT_TRUE(CanRead("Bronze league")) << Texts();
  PressBackKey();
  EXPECT_TRUE(App->FramesUntil([] { return IsHome(); }));
  EXPECT_FALSE(The<TopBarPreviewFacade>()->HeldPlaces());
}

TEST_F(LeagueScreenTest, TheListIsCentredOnThePlayersOwnReward) {
  Open();
  Tap("Info");
  Wait(2);
  EXPECT_TRUE(CanRead("Rank 11+")) << Texts();  // the last row of the rewards
}

TEST_F(LeagueScreenTest, APayoutCanHappenWhileTheScreenIsOpen) {
  ASSERT_TRUE(Begin(Midnight + Day - Minute));
  Open();
  EXPECT_TRUE(CanRead("to the silver league")) << Texts();
  Play(60);
  EXPECT_TRUE(CanRead("Your rewards are on their way!") && !CanRead("to the silver league")) << Texts();
  Sleep(Hour);
  EXPECT_TRUE(WaitInRealTime([] {
    return Page()->NextPayoutTime->starts_with("22h") && CanRead("to the silver league");
  })) << Texts();
}

TEST_F(LeagueScreenTest, ASeasonCanEndWhileTheScreenIsOpen) {
  ASSERT_TRUE(Begin(Midnight + 20 * Hour + 28 * Day - 30 * Second));
  Open();
  EXPECT_TRUE(Page()->NextEndOfSeasonPayoutTime->ends_with("s")) << Texts();
  Play(60);
  EXPECT_TRUE(WaitInRealTime([] { return Page()->NextEndOfSeasonPayoutTime == "27d 23h"; })) << Texts();
}

TEST_F(LeagueScreenTest, OpenScreensShowTheLeaguesOnceTheyAreLoaded) {
  struct Place {
    const char *State, *Text;
  };
  for (const Place& place : {Place{"LEADERBOARDS", "Raids"}, Place{"LEADERBOARDS", "Bronze league"},
                             Place{"ARENA_TOURNAMENT_HUB", "PAPER LEAGUE"}}) {
    SCOPED_TRACE(place.State);
    Server.InjectFault("/leaderboards/getLeaderboardConfigs", Fault::Refused, 100);
    ASSERT_TRUE(Begin(Midnight + 20 * Hour));
    Morvent::UIManager::Instance().ChangeState(place.State);
    Play(2);
    EXPECT_FALSE(The<LeaderboardFacade>()->Initialized || CanRead(place.Text)) << Texts();
    Server.ClearFaults();
    ASSERT_TRUE(App->FramesUntil([] { return The<LeaderboardFacade>()->Initialized; }, 10'000));  // minutes later
    Play(2);
    EXPECT_TRUE(Shows(place.State) && CanRead(place.Text)) << Texts();
  }
  for (const auto* card : Engine::Scenes::FindAll<ArenaTournamentItemViewModel>()) {
    EXPECT_TRUE(card->HasReward) << card->Title.Value();
  }
  EXPECT_TRUE(Engine::Scenes::FindAll<TopCurrenciesViewModel>().at(0)->EnableMasks);
}

TEST_F(LeagueScreenTest, ASelectedEventStaysWhenTheLeaguesArrive) {
  Server.InjectFault("/leaderboards/getLeaderboardConfigs", Fault::Refused);
  ASSERT_TRUE(Begin(Midnight + 20 * Hour));
  Morvent::UIManager::Instance().ChangeState("LEADERBOARDS");
  Wait(2);
  Tap("The great race");
  Play(60);
  EXPECT_TRUE(CanRead("Raids") && CanRead("Next milestone: 1") && !CanRead("Bronze league")) << Texts();
}

TEST_F(LeagueScreenTest, AnUnreliableConnectionLeavesNoLoadingAnimation) {
  EngineRequestExecutor::TransferTimeoutSeconds = 1;
  static constexpr Fault faults[] = {Fault::Refused, Fault::Fails, Fault::Silence, Fault::Broken, Fault::Garbled};
  for (const char* request : {"getPlayerPosition", "getTopPlayers", "getRewardsByLeague"}) {
    for (const Fault fault : faults) {
      SCOPED_TRACE(std::string(request) + " " + std::string(Engine::EnumName(fault)));
      ASSERT_TRUE(Begin(Midnight + 20 * Hour));  // a restarted game has no cached responses
      Play(61);                                  // by then the ranking that was loaded at home is outdated
      Server.InjectFault(std::string("/leaderboards/") + request, fault);
      The<EventLeaderboardFacade>()->GoToCompetitiveLeaderboard(PlayerFeatureType::Leaderboards);
      Wait(1);
      for (int32_t step = 0; step < 20; ++step) {
        for (const char* button : {"OK", "Retry", "Up"}) {
          if (CanTap(button)) Tap(button);
        }
        Wait(1);
      }
      Server.ClearFaults();
      EXPECT_TRUE(WaitInRealTime([] { return IsHome() || IsFull(); })) << Texts();
    }
  }
}

TEST_F(LeagueScreenTest, AfterRandomTapsThePageShowsASingleLeague) {
  EngineRequestExecutor::TransferTimeoutSeconds = 1;
  static const std::vector<std::string> targets{"Up",    "Down", "Top league", "My league", "Info",
                                                "Close", "OK",   "Kim",        "BATTLE",    "Home"};
  static constexpr const char* calls[] = {"getPlayerPosition", "getTopPlayers", "getRewardsByLeague"};
  static constexpr Fault faults[] = {Fault::Refused, Fault::Fails, Fault::Broken, Fault::Garbled};
  ForEachLife(1, 50, [&](uint32_t seed) {
    std::mt19937 random(seed);
    const auto any = [&random](size_t count) { return random() % count; };
    for (int32_t tap = 0; tap < 500 && !HasFailure(); ++tap) {
      SCOPED_TRACE(tap);
      if (!Shows("LEADERBOARDS")) {
        ASSERT_TRUE(GoHome());
        The<EventLeaderboardFacade>()->GoToCompetitiveLeaderboard(any(3) ? PlayerFeatureType::Leaderboards
                                                                         : PlayerFeatureType::ArenaTournaments);
      }
      if (any(20) == 0) Server.InjectFault(std::string("/leaderboards/") + calls[any(3)], faults[any(4)]);
      const std::string& target = targets[any(targets.size())];
      if (CanTap(target)) Tap(target);
      if (any(15) == 0) PressBackKey();
      App->Frames(int32_t(any(40)));
      if (any(10) != 0 || !Shows("LEADERBOARDS")) continue;
      ASSERT_TRUE(WaitInRealTime([] { return IsFull() || !Shows("LEADERBOARDS"); })) << Texts();
      if (Shows("LEADERBOARDS")) Check();
    }
    Server.ClearFaults();
  });
}

}  // namespace
}  // namespace Quib
