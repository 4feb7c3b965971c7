// The popup that explains a tournament.
#include "framework/UI/UIManager.h"
#include "source/Features/Arena/Info/ArenaInfoTabMilestones.h"
#include "source/Features/Arena/Info/ArenaInfoTabRewards.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/support/TournamentPlayer.h"

namespace Quib {
namespace {

using Tab = EArenaInfoPopupTab;

struct ArenaInfoTest : TournamentPlayer {
  void Open(const std::string& tournament, Tab tab) {
    Morvent::UIManager::Instance().ChangeState("ARENA_TOURNAMENT_INFO_POPUP",
                                               ArenaInfoPopupContext{Arena()->GetTournamentById(tournament), tab});
    ASSERT_TRUE(App->FramesUntil([] { return CanSee("ARENA_TOURNAMENT_INFO_POPUP"); }));
    Wait();
  }
  template <class Page>
  static Page& Find() {
    return *Engine::Scenes::FindAll<Page>(true).at(0);
  }
};

TEST_F(ArenaInfoTest, EachPageExplainsItsPart) {
  Open("arena_island", Tab::Rules);
  const std::pair<const char*, std::vector<std::string>> pages[] = {
      {"Rules", {"The island", "+50", "For each knockout", "4 players in each group", "Ends in"}},
      {"Blessing", {"Overture", "The whole team has 5% more health and counters 5% more often."}},
      {"Rewards", {"Paper league", "+0", "-?"}},
      {"Milestones", {"First steps", "40", "300"}},
      {"Entry", {"Reach level 5", "Unlock 1 from the court"}}};
  for (const auto& [page, texts] : pages) {
    Tap(page);
    for (const std::string& text : texts) {
      EXPECT_TRUE(App->FramesUntil([&] { return CanRead(text); })) << page << ": " << text << " not in " << Texts();
    }
  }
  PressBackKey();
  EXPECT_FALSE(Shows("ARENA_TOURNAMENT_INFO_POPUP"));

  Open("arena_harbour", Tab::SpecialMechanics);
  EXPECT_TRUE(CanRead("No special rules: the stronger team wins.") && !CanTap("Milestones"));
  Tap("Entry");
  EXPECT_TRUE(CanRead("Everyone can take part."));
}

TEST_F(ArenaInfoTest, EachLeagueHasItsRewards) {
  Open("arena_island", Tab::Rewards);
  const auto& page = Find<ArenaInfoTabRewards>();
  const auto shows = [&](const std::string& league, size_t ranks) {
    return App->FramesUntil(
        [&] { return CanRead(league) && page.RewardItems.Value().size() == ranks && !page.ShowRewardsLoadingWheel; });
  };
  ASSERT_TRUE(shows("Paper league", 2)) << Texts();
  EXPECT_FALSE(page.EnablePreviousLeagueButton || page.EnableMyLeagueButton);
  Tap("Higher");
  EXPECT_TRUE(shows("Wooden league", 4)) << Texts();
  Tap("Top league");
  EXPECT_TRUE(App->FramesUntil([&] { return !page.EnableTopLeagueButton && !page.ShowRewardsLoadingWheel; }));
  Tap("My league");
  EXPECT_TRUE(shows("Paper league", 2)) << Texts();

  Server.InjectFault("/leaderboards/", Samples::Fault::Fails, 10);
  Tap("Higher");
  EXPECT_TRUE(App->FramesUntil([&] { return !page.ShowRewardsLoadingWheel; }));
}

// The player opens a character that the tournament requires, and returns to the rules.
TEST_F(ArenaInfoTest, ACharactersScreenReturnsToTheRules) {
  Morvent::UIManager::Instance().ChangeState("ARENA_TOURNAMENT_HUB");
  ASSERT_TRUE(App->FramesUntil([] { return CanSee("ARENA_TOURNAMENT_HUB"); }));
  Open("arena_island", Tab::Rules);
  Tap("Entry");
  Wait();
  Tap("Disc");
  ASSERT_TRUE(App->FramesUntil([] { return CanSee("COLLECTION_STATS"); }));
  EXPECT_FALSE(Shows("ARENA_TOURNAMENT_INFO_POPUP"));
  Wait();
  PressBackKey();
  EXPECT_TRUE(App->FramesUntil([] { return CanSee("ARENA_TOURNAMENT_INFO_POPUP") && Shows("ARENA_TOURNAMENT_HUB"); }));
  EXPECT_TRUE(CanRead("Heroes you can use:"));
}

TEST_F(ArenaInfoTest, TheBarGivesEachMilestoneAnEqualPart) {
  struct Case {
    std::vector<int32_t> Minima;
    int64_t Score;
    float Bar;
  };
  Open("arena_island", Tab::Milestones);
  for (const Case& expected : {Case{{100, 300, 600}, 400, 7.f / 9},
                               {{600, 100, 300}, 400, 7.f / 9},
                               {{0, 50}, 25, 0.25f},
                               {{10}, 90, 1},
                               {{}, 90, 0}}) {
    auto cup = std::make_shared<ArenaTournamentInfo>(ArenaTournamentConfig(), ArenaTournamentProgress());
    for (const int32_t minimum : expected.Minima) cup->Milestones.push_back({.MinScore = minimum});
    auto player = std::make_shared<TournamentCompetitorInfo>();
    player->Id = AccountSystem::Instance().Owner();
    player->Score = expected.Score;
    player->HasScore = true;
    cup->Leaderboard =
        std::make_shared<ArenaTournamentLeaderboard>("", 1, ArenaTournamentLeaderboard::CompetitorList{player});
    auto& page = Find<ArenaInfoTabMilestones>();
    page.OnTabSelected(cup);
    EXPECT_FLOAT_EQ(page.ProgressBarPercentage, expected.Bar) << expected.Score;
  }
}

}  // namespace
}  // namespace Quib
