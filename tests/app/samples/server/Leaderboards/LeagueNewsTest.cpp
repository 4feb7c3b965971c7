// Messages about the player's leagues: each league with its crest, and its reward once.
#include "protocol/leagues.h"
#include "source/Features/Leaderboards/LeaderboardFacade.h"
#include "source/Features/Leaderboards/LeaderboardMessages.h"
#include "source/Features/Leaderboards/News/LeagueDemotionViewModel.h"
#include "source/Features/Leaderboards/News/LeagueSeasonEndOrPromotionViewModel.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/support/PlayedModes.h"

namespace Quib {
namespace {

struct LeagueNewsTest : PlayedModes {
  void SetUp() override {
    PlayedModes::SetUp();
    ASSERT_TRUE(App->FramesUntil([] { return The<LeaderboardFacade>()->Initialized; }));
    Wait(1);
  }
  // Changes the trophies while another screen is open, then goes home, where the game reports new leagues.
  void Win(int32_t trophies) {
    for (const auto owned = Server.Player().Of<Samples::Inventory>();
         auto& currency : owned->Items.PlayerCurrencyListResponse->PlayerCurrencyList) {
      if (currency.ItemId == "trophies") currency.Quantity = trophies;
    }
    The<InventoryService>()->SetItemAmount("trophies", trophies);
    Morvent::UIManager::Instance().ChangeState("ACHIEVEMENTS");
    Wait(1);
    Locator().Resolve<BackButtonFacade>()->GoHome();
  }
  bool Until(const std::string& target) {  // until this can be tapped and has stopped moving
    const bool isThere = App->FramesUntil([&target] { return CanTap(target); });
    Wait(1);
    return isThere;
  }
};

TEST_F(LeagueNewsTest, EachPromotionAndDemotionIsShown) {
  const int32_t gold = Has("gold");
  Win(20400);
  ASSERT_TRUE(Until("Continue")) << Texts();
  EXPECT_TRUE(CanRead("SILVER LEAGUE")) << Texts();
  Tap("Continue");
  ASSERT_TRUE(Until("Continue")) << Texts();
  EXPECT_TRUE(CanRead("GOLDEN LEAGUE")) << Texts();
  Tap("Continue");
  EXPECT_TRUE(App->FramesUntil([] { return CanSee("LEADERBOARDS"); })) << Texts();
  EXPECT_EQ(Has("gold"), gold + 300);
  Wait(1);
  Win(9000);
  ASSERT_TRUE(Until("Continue")) << Texts();
  EXPECT_TRUE(Shows("LEADERBOARDS_DEMOTION") && CanRead("BRONZE LEAGUE")) << Texts();
  Tap("Continue");
  EXPECT_TRUE(App->FramesUntil([] { return CanSee("LEADERBOARDS"); })) << Texts();
}

// The player must read its name, and not see the crest of the previous league.
TEST_F(LeagueNewsTest, ALeagueIsAnnouncedEvenIfItsPictureIsMissing) {
  Server.Content().Serve("/bundles/" + Samples::ContentVersion() + "/android/ui/icons/leagues/silver", {"", 404});
  const auto leagues = The<LeaderboardFacade>();
  const auto league = [&](const char* id) {
    return leagues->GetLeague(leagues->GetLeaderboardId(PlayerFeatureType::Leaderboards), id);
  };
  Morvent::UIManager::Instance().ChangeState("LEADERBOARDS_DEMOTION", LeagueDemotionMessage{{league("silver")}});
  ASSERT_TRUE(Until("Continue")) << Texts();
  EXPECT_TRUE(CanRead("SILVER LEAGUE")) << Texts();
  Tap("Continue");
  for (const bool hasPicture : {true, false}) {
    const LeaguePromotionMessage news{{league(hasPicture ? "bronze" : "silver")}};
    Morvent::UIManager::Instance().ChangeState("LEADERBOARDS_PROMOTION", news);
    ASSERT_TRUE(Until("Continue")) << Texts();
    EXPECT_TRUE(CanRead(hasPicture ? "BRONZE LEAGUE" : "SILVER LEAGUE")) << Texts();
    const auto& popup = *Engine::Scenes::FindAll<LeagueSeasonEndOrPromotionViewModel>().at(0);
    EXPECT_EQ(bool(popup.LeagueImage.Value()), hasPicture);
  }
}

// The server reports each league only once. If its rewards fail to load, the game must report it later, and in the
// right order.
TEST_F(LeagueNewsTest, ARefusedPromotionRewardIsRequestedAgainAtHome) {
  Server.Refuse("/leaderboards/getRewardsByLeague", Client::TECustomErrorType::ERROR_UNHANDLED_REQUEST_EXCEPTION);
  Win(20400);
  ASSERT_TRUE(Until("OK")) << Texts();
  Tap("OK");
  Wait(2);
  EXPECT_FALSE(CanRead("SILVER LEAGUE")) << Texts();
  EXPECT_EQ(Server.Count("/leaderboards/getRewardsByLeague"), 1);
  Morvent::UIManager::Instance().ChangeState("ACHIEVEMENTS");
  Wait(1);
  Locator().Resolve<BackButtonFacade>()->GoHome();
  ASSERT_TRUE(Until("Continue")) << Texts();
  EXPECT_TRUE(CanRead("SILVER LEAGUE")) << Texts();
  Tap("Continue");
  ASSERT_TRUE(Until("Continue")) << Texts();
  EXPECT_TRUE(CanRead("GOLDEN LEAGUE")) << Texts();
}

// The first tap claims the rewards of the old season, the next one begins the new season.
TEST_F(LeagueNewsTest, ASeasonEndsAndTheNextOneBegins) {
  const std::string id = The<LeaderboardFacade>()->GetLeaderboardId(PlayerFeatureType::Leaderboards);
  const int32_t gold = Has("gold");
  Server.AdvanceTime(28 * Day + 1000);
  bool isTimeKnown = false;  // the game learns the time from any response
  The<LeaderboardFacade>()->GetRewards(id, "", [&isTimeKnown](const auto&) { isTimeKnown = true; });
  ASSERT_TRUE(App->FramesUntil([&isTimeKnown] { return isTimeKnown; }));
  The<LeaderboardFacade>()->CheckEndOfSeason(id);
  ASSERT_TRUE(Until("Continue")) << Texts();
  EXPECT_TRUE(CanRead("The season is over") && CanRead("BRONZE LEAGUE")) << Texts();
  Wait(1);
  Tap("Continue");
  Wait(2);
  EXPECT_TRUE(CanRead("A new season begins")) << Texts();
  EXPECT_GT(Has("gold"), gold);
  Tap("Continue");
  EXPECT_TRUE(App->FramesUntil([] { return IsHome(); })) << Texts();
}

TEST_F(LeagueNewsTest, ASeasonsRewardArrivesEvenIfItsLeagueWasRemoved) {
  Server.AlterResponses([](Client::TBase& record) {
    auto* seasons = dynamic_cast<Client::TGetLeaguesResetInfoResponse*>(&record);
    if (!seasons) return;
    for (auto& [id, season] : seasons->LeagueResetInfoMap) season.LastLeagueId = season.NewLeagueId = "gone";
  });
  const auto leagues = The<LeaderboardFacade>();
  const std::string id = leagues->GetLeaderboardId(PlayerFeatureType::Leaderboards);
  const int32_t gold = Has("gold");
  Server.AdvanceTime(28 * Day + 1000);
  leagues->GetRewards(id, "", {});
  WaitForResponses();
  leagues->CheckEndOfSeason(id);
  ASSERT_TRUE(Until("Continue")) << Texts();
  EXPECT_TRUE(Texts().starts_with("The season is over | 500 | Continue"))
      << "the text must not mention the missing league: " << Texts();
  Wait(1);
  Tap("Continue");
  Wait(2);
  EXPECT_GT(Has("gold"), gold);
  EXPECT_TRUE(Texts().starts_with("A new season begins | Continue")) << Texts();
  Tap("Continue");
  EXPECT_TRUE(App->FramesUntil([] { return IsHome(); })) << Texts();
}

TEST_F(LeagueNewsTest, TwoSeasonsThatEndTogetherAreBothRewarded) {
  const auto leagues = The<LeaderboardFacade>();
  const int32_t gold = Has("gold");
  Server.AdvanceTime(28 * Day + 1000);
  leagues->GetRewards(leagues->GetLeaderboardId(PlayerFeatureType::Leaderboards), "", {});
  WaitForResponses();
  for (const auto& league : leagues->GetOpenLeaderboards()) leagues->CheckEndOfSeason(league->LeaderboardId);
  for (int32_t tap = 0; tap < 4; ++tap) {  // two for each season
    ASSERT_TRUE(Until("Continue")) << Texts();
    Wait(1);
    Tap("Continue");
  }
  EXPECT_TRUE(App->FramesUntil([gold] { return Has("gold") == gold + 1000; })) << Has("gold") - gold;
}

}  // namespace
}  // namespace Quib
