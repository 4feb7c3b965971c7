// The player's promotions and demotions, and how the game reports them.
#include "app/samples/server/Alliances.h"
#include "source/Features/Inbox/InboxItem.h"
#include "source/Features/Inbox/InboxServiceOnline.h"
#include "source/Features/Leaderboards/LeaderboardFacade.h"
#include "source/Features/Leaderboards/LeaderboardLeaguePalleteLoader.h"
#include "source/Features/Leaderboards/LeaderboardMessages.h"
#include "source/Game/Catalogue/FeatureItemService.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Inventory/LevelUpMessage.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Services/ServiceLookup.h"
#include "tests/support/PlayedModes.h"

namespace Quib {
namespace {

struct LeaguesTest : PlayedModes {
  static constexpr int64_t Week = 7 * Day;
  std::string Reported;
  Engine::Callback<void(const LeaguePromotionMessage&)> ReceivePromotion =
      [this](const LeaguePromotionMessage& message) {
        Reported += "up to " + message.Info->LeagueId + (message.IsLastPromotion ? "! " : ", ");
        EXPECT_TRUE(message.Rewards->Find(ELeaderboardRewardType::Promotion));
      };
  Engine::Callback<void(const LeagueDemotionMessage&)> ReceiveDemotion = [this](const LeagueDemotionMessage& message) {
    Reported += "down to " + message.Info->LeagueId + " ";
  };
  Engine::Callback<void(const LeagueEndOfSeasonMessage&)> ReceiveSeason =
      [this](const LeagueEndOfSeasonMessage& message) {
        Reported += "a season in " + message.LastLeagueInfo->LeagueId + " ";
      };

  void SetUp() override {
    PlayedModes::SetUp();
    Listen();
    ASSERT_TRUE(App->FramesUntil([] { return Leagues()->Initialized; }));
  }
  void Listen() {
    Morvent::MessageRouter::AddListener<LeaguePromotionMessage>(ReceivePromotion);
    Morvent::MessageRouter::AddListener<LeagueDemotionMessage>(ReceiveDemotion);
    Morvent::MessageRouter::AddListener<LeagueEndOfSeasonMessage>(ReceiveSeason);
  }
  static Engine::Ref<LeaderboardFacade> Leagues() { return Locator().Resolve<LeaderboardFacade>(); }
  void Win(int32_t trophies) {  // sets them at the server and in the game
    for (const auto owned = Server.Player().Of<Samples::Inventory>();
         auto& currency : owned->Items.PlayerCurrencyListResponse->PlayerCurrencyList) {
      if (currency.ItemId == "trophies") currency.Quantity = trophies;
    }
    const Engine::Ref<InventoryService> inventory = ServiceLookup();
    inventory->SetItemAmount("trophies", trophies);
  }
  std::string ReportedAtHome() {  // the messages about new leagues after returning from another screen
    Reported.clear();
    auto& ui = Morvent::UIManager::Instance();
    for (int32_t i = 0; i < 6; ++i) {
      ui.DisableLayer(1);
      ui.ChangeState("ACHIEVEMENTS");
      App->Frames(20);
      ui.ChangeState("HOME");
      App->FramesUntil([] { return !UIManagerUtils::IsAtHomeScreenUIStateOnly(); }, 100);
    }
    return Reported;
  }
};

TEST_F(LeaguesTest, PromotionsAndDemotionsAreReportedInOrder) {
  const auto leagues = Leagues();
  const std::string id = leagues->GetLeaderboardId(PlayerFeatureType::Leaderboards);
  EXPECT_EQ(ReportedAtHome(), "");
  EXPECT_FALSE(leagues->HasPlayerBeenPromotedTo(id, "golden"));
  Win(20400);
  EXPECT_EQ(ReportedAtHome(), "up to silver, up to golden! ");
  EXPECT_TRUE(leagues->HasPlayerBeenPromotedTo(id, "golden"));
  Win(9000);
  EXPECT_EQ(ReportedAtHome(), "down to bronze ");
  Win(11000);
  EXPECT_EQ(ReportedAtHome(), "");  // the game has already reported that league
}

// A second player on the same server must be ranked by trophies, and listed with their alliance.
TEST_F(LeaguesTest, AnotherPlayerAppearsInTheRanking) {
  {
    auto world = Server.World();
    Samples::ServerPlayer& ben = world->Register("ben");
    ben.Of<Samples::Membership>() = {"Foxes", "Foxes", Client::TEStateInAlliance::JOINED, 1};
    for (auto& currency : ben.Of<Samples::Inventory>().Items.PlayerCurrencyListResponse->PlayerCurrencyList) {
      if (currency.ItemId == "trophies") currency.Quantity = 9000;
    }
  }
  Win(41);  // so that the ranking is requested again
  const auto leagues = Leagues();
  std::string best;
  const auto callback = [&best](const auto& reported) {
    const auto& player = reported->Players.at(0);
    best = player.Name + " of " + (player.AllianceInfo ? player.AllianceInfo->Name : "nobody");
  };
  leagues->GetLeagueRankInfo(leagues->GetLeaderboardId(PlayerFeatureType::Leaderboards), "", callback);
  ASSERT_TRUE(App->FramesUntil([&best] { return !best.empty(); }));
  EXPECT_EQ(best, "ben of Foxes");
}

TEST_F(LeaguesTest, TheTimeOfTheNextPayoutCanBeReloaded) {
  const auto league = Leagues()->GetOpenLeaderboards().at(0);
  const Engine::Ref<LeaderboardServiceOnline> service = ServiceLookup();
  LeaderboardPayoutSchedule reported;
  service->GetPayoutTime(league->LeaderboardId, [&reported](const auto& schedule) { reported = schedule; });
  ASSERT_TRUE(App->FramesUntil([&reported] { return reported.PayoutInterval > 0; }));
  EXPECT_EQ(reported.PayoutTime, league->PayoutSchedule.PayoutTime);
  EXPECT_EQ(reported.PayoutInterval, league->PayoutSchedule.PayoutInterval);
}

TEST_F(LeaguesTest, AnUnclaimedPromotionIsReportedAgainAtTheNextStart) {
  EXPECT_EQ(ReportedAtHome(), "");
  Win(20400);
  EXPECT_EQ(ReportedAtHome(), "up to silver, up to golden! ");
  const std::string id = Leagues()->GetLeaderboardId(PlayerFeatureType::Leaderboards);
  bool isClaimed = false;
  Leagues()->ClaimPromotionReward(id, "silver", "silver_promotion", [&isClaimed] { isClaimed = true; });
  ASSERT_TRUE(App->FramesUntil([&isClaimed] { return isClaimed; }));
  Reported.clear();
  Start();
  Listen();
  ASSERT_TRUE(GoHome());
  EXPECT_TRUE(App->FramesUntil([this] { return Reported == "up to golden! "; })) << Reported;
}

TEST_F(LeaguesTest, TheRankingIsRequestedOnceAMinuteOrAfterAVictory) {
  const auto leagues = Leagues();
  const std::string id = leagues->GetLeaderboardId(PlayerFeatureType::Leaderboards);
  int32_t responses = 0;
  const auto sendRequest = [&] { leagues->GetLeagueRankInfo(id, "", [&responses](const auto&) { ++responses; }); };
  sendRequest();
  sendRequest();
  ASSERT_TRUE(App->FramesUntil([&] { return responses == 2; }));
  sendRequest();
  EXPECT_EQ(responses, 3);
  // One request for this ranking, one for the town's arena.
  EXPECT_EQ(Server.Count("/leaderboards/getPlayerPosition"), 2);
  EXPECT_EQ(leagues->GetPlayerLeagueId(id), "bronze");
  EXPECT_EQ(leagues->GetCompetitorInfo(id)->Position, 38);  // because of the forty trophies
  Win(5);
  sendRequest();
  ASSERT_TRUE(App->FramesUntil([&] { return responses == 4; }));
  EXPECT_EQ(leagues->GetCompetitorInfo(id)->Position, 40);
  Server.InjectFault("/leaderboards/getPlayerPosition", Samples::Fault::Refused);
  Win(15);
  sendRequest();
  App->FramesUntil([] { return Shows("ERROR"); });
  sendRequest();
  EXPECT_TRUE(App->FramesUntil([&] { return responses == 5; }));
  EXPECT_EQ(leagues->GetCurrentEloAmount(id), 15);
  ASSERT_TRUE(GoHome());
  Win(25);
  for (const char* screen : {"CAMPAIGN", "HOME"}) Morvent::UIManager::Instance().ChangeState(screen), App->Frames(5);
  EXPECT_FALSE(leagues->IsEloRatingAmountDirty(id));
  EXPECT_EQ(leagues->GetCurrentEloAmount(id), 25);
}

TEST_F(LeaguesTest, TheEndOfASeasonIsReportedOnce) {
  const auto leagues = Leagues();
  const std::string id = leagues->GetLeaderboardId(PlayerFeatureType::Leaderboards);
  const auto check = [&] {
    Reported.clear();
    leagues->CheckEndOfSeason(id);
    App->FramesUntil([this] { return !Reported.empty(); }, 50);
    return Reported;
  };
  Win(10'000);
  const int32_t requests = Server.Count("/leaderboards/getLeagueResetInfo");
  EXPECT_EQ(check(), "");
  EXPECT_EQ(Server.Count("/leaderboards/getLeagueResetInfo"), requests);
  Server.AdvanceTime(4 * Week + 1000);
  bool isTimeKnown = false;  // the game learns the time from any response
  leagues->GetRewards(id, "", [&isTimeKnown](const auto&) { isTimeKnown = true; });
  ASSERT_TRUE(App->FramesUntil([&] { return isTimeKnown; }));
  EXPECT_EQ(check(), "a season in silver ");
  EXPECT_EQ(check(), "");
  const int32_t gold = Has("gold");
  bool isClaimed = false;
  leagues->ClaimEndOfSeasonReward(id, [&isClaimed] { isClaimed = true; });
  EXPECT_TRUE(App->FramesUntil([&] { return isClaimed; }));
  EXPECT_EQ(Has("gold"), gold + 1000);
}

// Each leaderboard sends its own request, and the response contains all of them.
TEST_F(LeaguesTest, AReportedSeasonRewardDoesNotReturn) {
  const auto service = The<LeaderboardServiceOnline>();
  const auto rewards = [&] {
    bool isKnown = false;
    service->RequestLeaderboardResetInfo([&isKnown] { isKnown = true; });
    EXPECT_TRUE(App->FramesUntil([&isKnown] { return isKnown; }));
    return std::ranges::count_if(service->LeagueResetInfoMap,
                                 [](const auto& season) { return season.second.LastLeagueRewards.IsSet(); });
  };
  Server.AdvanceTime(4 * Week + 1000);
  Server.AlterResponses([](Client::TBase& record) {
    auto* response = dynamic_cast<Client::TGetLeaguesResetInfoResponse*>(&record);
    for (const auto& league : Leagues()->GetOpenLeaderboards()) {
      if (response)
        response->LeagueResetInfoMap[league->LeaderboardId].LastLeagueRewards = Client::Nested<Client::TReward>();
    }
  });
  EXPECT_EQ(rewards(), 0);
  Server.AlterResponses({});
  EXPECT_EQ(rewards(), 2) << "the rewards may arrive later than the next season";
  for (const auto& league : Leagues()->GetOpenLeaderboards()) Leagues()->CheckEndOfSeason(league->LeaderboardId);
  EXPECT_EQ(rewards(), 0);
}

// By mail, once per payout. The game uses the letter's leaderboard to schedule its next reminder.
TEST_F(LeaguesTest, ThePlayersPositionIsRewarded) {
  Win(20'400);
  const auto letters = [this](const char* leaderboard) {
    std::string reported;
    bool isThere = false;
    const auto callback = [&](const InboxServiceOnline::Container& mail) {
      isThere = true;
      for (const auto& letter : mail->Items) {
        if (!letter->LeaderboardsData || letter->LeaderboardsData->LeaderboardId != leaderboard) continue;
        reported +=
            letter->GetFormattedTitleText() + ": " + std::to_string(letter->ClaimableItems.at(0)->Amount) + ", ";
      }
    };
    Service<InboxServiceOnline>()->GetMessages(callback, {});
    EXPECT_TRUE(App->FramesUntil([&isThere] { return isThere; }));
    return reported;
  };
  EXPECT_EQ(letters("raid_league"), "");
  Server.AdvanceTime(7 * Day);
  EXPECT_EQ(letters("raid_league"), "Golden league: rank 1: 900, ");
  EXPECT_EQ(letters("raid_league"), "Golden league: rank 1: 900, ");
  EXPECT_EQ(letters("arena_league"), "Paper league: rank 40: 27, ");  // even the last place, which gives no masks
}

TEST_F(LeaguesTest, SeasonsThatFailedToLoadAreRequestedAgain) {
  const auto leagues = Leagues();
  const std::string id = leagues->GetLeaderboardId(PlayerFeatureType::Leaderboards);
  Engine::Ref<LeaderboardServiceOnline>(ServiceLookup())->LeagueResetInfoMap.clear();  // as after a failed call
  leagues->CheckEndOfSeason(id);
  EXPECT_TRUE(App->FramesUntil([&] { return leagues->GetSeasonEnd(id) > 0; }));
}

TEST_F(LeaguesTest, AMissingSeasonResultIsRequestedOnceAMinute) {
  const auto leagues = Leagues();
  const std::string id = leagues->GetLeaderboardId(PlayerFeatureType::Leaderboards);
  const Engine::Ref<LeaderboardServiceOnline> service = ServiceLookup();
  const int32_t requests = Server.Count("/leaderboards/getLeagueResetInfo");
  const auto countAfterCheck = [&] {
    service->LeagueResetInfoMap[id].NextResetTimestamp = 1;  // the season has ended, and its result isn't known yet
    leagues->CheckEndOfSeason(id);
    App->FramesUntil([&] { return service->LeagueResetInfoMap[id].NextResetTimestamp != 1; }, 50);
    return Server.Count("/leaderboards/getLeagueResetInfo") - requests;
  };
  EXPECT_EQ(countAfterCheck(), 1);
  EXPECT_EQ(countAfterCheck(), 1);
  Play(60);
  EXPECT_EQ(countAfterCheck(), 2);
}

TEST_F(LeaguesTest, RewardsArriveEvenIfTheResponseIsLost) {
  const auto leagues = Leagues();
  const std::string id = leagues->GetLeaderboardId(PlayerFeatureType::Leaderboards);
  const int32_t gold = Has("gold");
  Server.InjectFault("/leaderboards/claimPromotionRewards", Samples::Fault::Broken);
  leagues->ClaimPromotionReward(id, "silver", "silver_promotion", {});
  EXPECT_TRUE(WaitInRealTime([&] { return Has("gold") == gold + 100; }));
  Server.AdvanceTime(4 * Week + 1000);
  Server.InjectFault("/leaderboards/claimEndOfSeasonReward", Samples::Fault::Broken);
  leagues->ClaimEndOfSeasonReward(id, {});
  EXPECT_TRUE(WaitInRealTime([&] { return Has("gold") == gold + 600; }));
}

TEST_F(LeaguesTest, ANewLevelOpensLeaderboardsAndKeepsTheOpenOnes) {
  const auto leagues = Leagues();
  const std::string id = leagues->GetLeaderboardId(PlayerFeatureType::Leaderboards);
  bool isKnown = false;
  leagues->GetLeagueRankInfo(id, "", [&isKnown](const auto&) { isKnown = true; });
  ASSERT_TRUE(App->FramesUntil([&] { return isKnown; }));
  const int32_t requests = Server.Count("/leaderboards/getLeaderboardConfigs");
  Morvent::MessageRouter::RaiseMessage(LevelUpMessage());
  EXPECT_TRUE(WaitInRealTime([&] { return Server.Count("/leaderboards/getLeaderboardConfigs") > requests; }));
  EXPECT_TRUE(WaitForResponses());
  EXPECT_EQ(leagues->GetLeaderboardId(PlayerFeatureType::Leaderboards), id);
  EXPECT_EQ(leagues->GetPlayerLeagueId(id), "bronze");
}

// The request is triggered at home, because a refusal during the start would restart the game.
TEST_F(LeaguesTest, LeaguesThatFailedToLoadAreRequestedLater) {
  const std::string path = "/leaderboards/getLeaderboardConfigs";
  Server.InjectFault(path, Samples::Fault::Refused, 1000);
  const int32_t requests = Server.Count(path);
  Morvent::MessageRouter::RaiseMessage(LevelUpMessage());
  ASSERT_TRUE(WaitInRealTime([&] { return Server.Count(path) > requests; }));
  ASSERT_TRUE(WaitForResponses());
  Server.ClearFaults();
  const int32_t refused = Server.Count(path);
  Server.AdvanceTime(60'000);
  The<LeaderboardServiceOnline>()->RequestLeaderboardResetInfo({});  // the game learns the time from any response
  EXPECT_TRUE(WaitInRealTime([&] { return Server.Count(path) > refused; }));
}

TEST_F(LeaguesTest, AScreenGetsThePicturesOfTheLastRequestedLeague) {
  LeaderboardLeaguePalleteLoader loader;
  std::string shown;
  const auto show = [&](const LeaderboardLeagueAssets& assets, const std::string& id) {
    const auto picture = assets.Pallete ? assets.Pallete->MainImage : nullptr;
    shown += id + ": " + assets.LeagueName + (picture && picture->IsSvg ? ", " : " without a picture, ");
  };
  const auto sendRequest = [&](const char* league) {
    LeaderboardFacade::LoadLeaderboardLeagueAssets(loader, Leagues()->GetLeague("raid_league", league), show);
  };
  sendRequest("golden");
  sendRequest("silver");
  EXPECT_TRUE(App->FramesUntil([&] { return !shown.empty(); }));
  sendRequest("bronze");
  sendRequest("");  // there is no such league, so the result arrives at once and is empty
  App->Frames(60);
  sendRequest("bronze");
  loader.Dispose();
  App->Frames(60);
  EXPECT_EQ(shown, "palette_league_silver: SILVER LEAGUE, :  without a picture, ");
}

}  // namespace
}  // namespace Quib
