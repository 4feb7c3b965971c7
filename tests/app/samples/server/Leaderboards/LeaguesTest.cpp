// The player's way through the leagues, and what the game tells of it.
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
#include "source/Game/Services/Collaborator.h"
#include "tests/support/PlayedModes.h"

namespace Quib {
namespace {

struct LeaguesTest : PlayedModes {
  static constexpr int64_t Week = 7 * Day;
  std::string Told;
  Engine::Callback<void(const LeaguePromotionMessage&)> HearPromotion = [this](const LeaguePromotionMessage& message) {
    Told += "up to " + message.Info->LeagueId + (message.IsLastPromotion ? "! " : ", ");
    EXPECT_TRUE(message.Rewards->Find(ELeaderboardRewardType::Promotion));
  };
  Engine::Callback<void(const LeagueDemotionMessage&)> HearDemotion = [this](const LeagueDemotionMessage& message) {
    Told += "down to " + message.Info->LeagueId + " ";
  };
  Engine::Callback<void(const LeagueEndOfSeasonMessage&)> HearSeason = [this](const LeagueEndOfSeasonMessage& message) {
    Told += "a season in " + message.LastLeagueInfo->LeagueId + " ";
  };

  void SetUp() override {
    PlayedModes::SetUp();
    Listen();
    ASSERT_TRUE(App->FramesUntil([] { return Leagues()->Initialized; }));
  }
  void Listen() {
    Morvent::MessageRouter::AddListener<LeaguePromotionMessage>(HearPromotion);
    Morvent::MessageRouter::AddListener<LeagueDemotionMessage>(HearDemotion);
    Morvent::MessageRouter::AddListener<LeagueEndOfSeasonMessage>(HearSeason);
  }
  static Engine::Ref<LeaderboardFacade> Leagues() { return Locator().Resolve<LeaderboardFacade>(); }
  void Win(int32_t trophies) {  // so many are his now, at the server and in the game
    for (const auto owned = Server.Player().Of<Samples::Inventory>();
         auto& currency : owned->Items.PlayerCurrencyListResponse->PlayerCurrencyList) {
      if (currency.ItemId == "trophies") currency.Quantity = trophies;
    }
    const Engine::Ref<InventoryService> inventory = Collaborator();
    inventory->SetItemAmount("trophies", trophies);
  }
  std::string ToldAtHome() {  // of new leagues, whenever he comes home from another screen
    Told.clear();
    auto& ui = Morvent::UIManager::Instance();
    for (int32_t i = 0; i < 6; ++i) {
      ui.DisableLayer(1);
      ui.ChangeState("ACHIEVEMENTS");
      App->Frames(20);
      ui.ChangeState("HOME");
      App->FramesUntil([] { return !UIManagerUtils::IsAtHomeScreenUIStateOnly(); }, 100);
    }
    return Told;
  }
};

TEST_F(LeaguesTest, EachPromotionIsToldAndThenTheFall) {
  const auto leagues = Leagues();
  const std::string id = leagues->GetLeaderboardId(PlayerFeatureType::Leaderboards);
  EXPECT_EQ(ToldAtHome(), "");
  EXPECT_FALSE(leagues->HasPlayerBeenPromotedTo(id, "golden"));
  Win(20400);
  EXPECT_EQ(ToldAtHome(), "up to silver, up to golden! ");
  EXPECT_TRUE(leagues->HasPlayerBeenPromotedTo(id, "golden"));
  Win(9000);
  EXPECT_EQ(ToldAtHome(), "down to bronze ");
  Win(11000);
  EXPECT_EQ(ToldAtHome(), "");  // the game has told of that league before
}

// A second player of the same server stands where his trophies put him, and so does his alliance.
TEST_F(LeaguesTest, TwoPlayersMeet) {
  {
    auto world = Server.World();
    Samples::ServerPlayer& ben = world->Register("ben");
    ben.Of<Samples::Membership>() = {"Foxes", "Foxes", Client::TEStateInAlliance::JOINED, 1};
    for (auto& currency : ben.Of<Samples::Inventory>().Items.PlayerCurrencyListResponse->PlayerCurrencyList) {
      if (currency.ItemId == "trophies") currency.Quantity = 9000;
    }
  }
  Win(41);  // so that the ranking is asked for anew
  const auto leagues = Leagues();
  std::string best;
  const auto take = [&best](const auto& told) {
    const auto& player = told->Players.at(0);
    best = player.Name + " of " + (player.AllianceInfo ? player.AllianceInfo->Name : "nobody");
  };
  leagues->GetLeagueRankInfo(leagues->GetLeaderboardId(PlayerFeatureType::Leaderboards), "", take);
  ASSERT_TRUE(App->FramesUntil([&best] { return !best.empty(); }));
  EXPECT_EQ(best, "ben of Foxes");
}

TEST_F(LeaguesTest, TheTimeOfTheNextPayoutCanBeReadAnew) {
  const auto league = Leagues()->GetOpenLeaderboards().at(0);
  const Engine::Ref<LeaderboardServiceOnline> service = Collaborator();
  LeaderboardPayoutSchedule told;
  service->GetPayoutTime(league->LeaderboardId, [&told](const auto& schedule) { told = schedule; });
  ASSERT_TRUE(App->FramesUntil([&told] { return told.PayoutInterval > 0; }));
  EXPECT_EQ(told.PayoutTime, league->PayoutSchedule.PayoutTime);
  EXPECT_EQ(told.PayoutInterval, league->PayoutSchedule.PayoutInterval);
}

TEST_F(LeaguesTest, APromotionIsToldAgainAtTheNextStartUntilHeHasClaimedIt) {
  EXPECT_EQ(ToldAtHome(), "");
  Win(20400);
  EXPECT_EQ(ToldAtHome(), "up to silver, up to golden! ");
  const std::string id = Leagues()->GetLeaderboardId(PlayerFeatureType::Leaderboards);
  bool isClaimed = false;
  Leagues()->ClaimPromotionReward(id, "silver", "silver_promotion", [&isClaimed] { isClaimed = true; });
  ASSERT_TRUE(App->FramesUntil([&isClaimed] { return isClaimed; }));
  Told.clear();
  Start();
  Listen();
  ASSERT_TRUE(GoHome());
  EXPECT_TRUE(App->FramesUntil([this] { return Told == "up to golden! "; })) << Told;
}

TEST_F(LeaguesTest, TheRankingIsAskedOnceAMinuteUntilHeWins) {
  const auto leagues = Leagues();
  const std::string id = leagues->GetLeaderboardId(PlayerFeatureType::Leaderboards);
  int32_t answers = 0;
  const auto ask = [&] { leagues->GetLeagueRankInfo(id, "", [&answers](const auto&) { ++answers; }); };
  ask();
  ask();
  ASSERT_TRUE(App->FramesUntil([&] { return answers == 2; }));
  ask();
  EXPECT_EQ(answers, 3);
  // One call for this ranking, one for that of the town's arena.
  EXPECT_EQ(Server.Count("/leaderboards/getPlayerPosition"), 2);
  EXPECT_EQ(leagues->GetPlayerLeagueId(id), "bronze");
  EXPECT_EQ(leagues->GetCompetitorInfo(id)->Position, 38);  // by the forty trophies
  Win(5);
  ask();
  ASSERT_TRUE(App->FramesUntil([&] { return answers == 4; }));
  EXPECT_EQ(leagues->GetCompetitorInfo(id)->Position, 40);
  Server.Spoil("/leaderboards/getPlayerPosition", Samples::Mishap::Refused);
  Win(15);
  ask();
  App->FramesUntil([] { return Shows("ERROR"); });
  ask();
  EXPECT_TRUE(App->FramesUntil([&] { return answers == 5; }));
  EXPECT_EQ(leagues->GetCurrentEloAmount(id), 15);
  ASSERT_TRUE(GoHome());
  Win(25);
  for (const char* screen : {"CAMPAIGN", "HOME"}) Morvent::UIManager::Instance().ChangeState(screen), App->Frames(5);
  EXPECT_FALSE(leagues->IsEloRatingAmountDirty(id));
  EXPECT_EQ(leagues->GetCurrentEloAmount(id), 25);
}

TEST_F(LeaguesTest, TheEndOfASeasonIsToldOnce) {
  const auto leagues = Leagues();
  const std::string id = leagues->GetLeaderboardId(PlayerFeatureType::Leaderboards);
  const auto check = [&] {
    Told.clear();
    leagues->CheckEndOfSeason(id);
    App->FramesUntil([this] { return !Told.empty(); }, 50);
    return Told;
  };
  Win(10'000);
  const int32_t questions = Server.Count("/leaderboards/getLeagueResetInfo");
  EXPECT_EQ(check(), "");
  EXPECT_EQ(Server.Count("/leaderboards/getLeagueResetInfo"), questions);
  Server.TurnTime(4 * Week + 1000);
  bool isTimeKnown = false;  // the game learns the time from any answer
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

// Each leaderboard asks for itself, and the answer tells of all.
TEST_F(LeaguesTest, NoAnswerBringsBackARewardOfWhichHeHasBeenTold) {
  const auto service = The<LeaderboardServiceOnline>();
  const auto rewards = [&] {
    bool isKnown = false;
    service->RequestLeaderboardResetInfo([&isKnown] { isKnown = true; });
    EXPECT_TRUE(App->FramesUntil([&isKnown] { return isKnown; }));
    return std::ranges::count_if(service->LeagueResetInfoMap,
                                 [](const auto& season) { return season.second.LastLeagueRewards.IsSet(); });
  };
  Server.TurnTime(4 * Week + 1000);
  Server.Alter([](Client::TBase& answer) {
    auto* told = dynamic_cast<Client::TGetLeaguesResetInfoResponse*>(&answer);
    for (const auto& league : Leagues()->GetOpenLeaderboards()) {
      if (told) told->LeagueResetInfoMap[league->LeaderboardId].LastLeagueRewards = Client::Nested<Client::TReward>();
    }
  });
  EXPECT_EQ(rewards(), 0);
  Server.Alter({});
  EXPECT_EQ(rewards(), 2) << "named later than the next season";
  for (const auto& league : Leagues()->GetOpenLeaderboards()) Leagues()->CheckEndOfSeason(league->LeaderboardId);
  EXPECT_EQ(rewards(), 0);
}

// By mail, once at each payout. By the letter's leaderboard the game plans its next reminder.
TEST_F(LeaguesTest, HisPlacePays) {
  Win(20'400);
  const auto letters = [this](const char* leaderboard) {
    std::string told;
    bool isThere = false;
    const auto take = [&](const InboxServiceOnline::Container& mail) {
      isThere = true;
      for (const auto& letter : mail->Items) {
        if (!letter->LeaderboardsData || letter->LeaderboardsData->LeaderboardId != leaderboard) continue;
        told += letter->GetFormattedTitleText() + ": " + std::to_string(letter->ClaimableItems.at(0)->Amount) + ", ";
      }
    };
    Service<InboxServiceOnline>()->GetMessages(take, {});
    EXPECT_TRUE(App->FramesUntil([&isThere] { return isThere; }));
    return told;
  };
  EXPECT_EQ(letters("raid_league"), "");
  Server.TurnTime(7 * Day);
  EXPECT_EQ(letters("raid_league"), "Golden league, place 1: 900, ");
  EXPECT_EQ(letters("raid_league"), "Golden league, place 1: 900, ");
  EXPECT_EQ(letters("arena_league"), "Paper league, place 40: 27, ");  // also the last place, without a mask
}

TEST_F(LeaguesTest, SeasonsWhoseCallHasFailedAreAskedForAgain) {
  const auto leagues = Leagues();
  const std::string id = leagues->GetLeaderboardId(PlayerFeatureType::Leaderboards);
  Engine::Ref<LeaderboardServiceOnline>(Collaborator())->LeagueResetInfoMap.clear();  // as after a failed call
  leagues->CheckEndOfSeason(id);
  EXPECT_TRUE(App->FramesUntil([&] { return leagues->GetSeasonEnd(id) > 0; }));
}

TEST_F(LeaguesTest, AServerThatNeedsAWhileIsAskedOnceAMinute) {
  const auto leagues = Leagues();
  const std::string id = leagues->GetLeaderboardId(PlayerFeatureType::Leaderboards);
  const Engine::Ref<LeaderboardServiceOnline> service = Collaborator();
  const int32_t questions = Server.Count("/leaderboards/getLeagueResetInfo");
  const auto look = [&] {
    service->LeagueResetInfoMap[id].NextResetTimestamp = 1;  // the season is over, and its result isn't known
    leagues->CheckEndOfSeason(id);
    App->FramesUntil([&] { return service->LeagueResetInfoMap[id].NextResetTimestamp != 1; }, 50);
    return Server.Count("/leaderboards/getLeagueResetInfo") - questions;
  };
  EXPECT_EQ(look(), 1);
  EXPECT_EQ(look(), 1);
  Play(60);
  EXPECT_EQ(look(), 2);
}

TEST_F(LeaguesTest, RewardsWhoseAnswerIsLostAreHisAllTheSame) {
  const auto leagues = Leagues();
  const std::string id = leagues->GetLeaderboardId(PlayerFeatureType::Leaderboards);
  const int32_t gold = Has("gold");
  Server.Spoil("/leaderboards/claimPromotionRewards", Samples::Mishap::Broken);
  leagues->ClaimPromotionReward(id, "silver", "silver_promotion", {});
  EXPECT_TRUE(UntilHeard([&] { return Has("gold") == gold + 100; }));
  Server.TurnTime(4 * Week + 1000);
  Server.Spoil("/leaderboards/claimEndOfSeasonReward", Samples::Mishap::Broken);
  leagues->ClaimEndOfSeasonReward(id, {});
  EXPECT_TRUE(UntilHeard([&] { return Has("gold") == gold + 600; }));
}

TEST_F(LeaguesTest, ANewLevelMayOpenOthersAndChangesNothingInThoseThatAreOpen) {
  const auto leagues = Leagues();
  const std::string id = leagues->GetLeaderboardId(PlayerFeatureType::Leaderboards);
  bool isKnown = false;
  leagues->GetLeagueRankInfo(id, "", [&isKnown](const auto&) { isKnown = true; });
  ASSERT_TRUE(App->FramesUntil([&] { return isKnown; }));
  const int32_t questions = Server.Count("/leaderboards/getLeaderboardConfigs");
  Morvent::MessageRouter::RaiseMessage(LevelUpMessage());
  EXPECT_TRUE(UntilHeard([&] { return Server.Count("/leaderboards/getLeaderboardConfigs") > questions; }));
  EXPECT_TRUE(UntilAnswered());
  EXPECT_EQ(leagues->GetLeaderboardId(PlayerFeatureType::Leaderboards), id);
  EXPECT_EQ(leagues->GetPlayerLeagueId(id), "bronze");
}

// The test asks at home, for a refusal during the start would have the game start anew.
TEST_F(LeaguesTest, LeaguesThatCouldNotBeAskedForAreAskedForLater) {
  const std::string ask = "/leaderboards/getLeaderboardConfigs";
  Server.Spoil(ask, Samples::Mishap::Refused, 1000);
  const int32_t questions = Server.Count(ask);
  Morvent::MessageRouter::RaiseMessage(LevelUpMessage());
  ASSERT_TRUE(UntilHeard([&] { return Server.Count(ask) > questions; }));
  ASSERT_TRUE(UntilAnswered());
  Server.Heal();
  const int32_t refused = Server.Count(ask);
  Server.TurnTime(60'000);
  The<LeaderboardServiceOnline>()->RequestLeaderboardResetInfo({});  // any answer tells the time
  EXPECT_TRUE(UntilHeard([&] { return Server.Count(ask) > refused; }));
}

TEST_F(LeaguesTest, AScreenGetsTheLookOfTheLeagueThatItAskedForLast) {
  LeaderboardLeaguePalleteLoader loader;
  std::string shown;
  const auto show = [&](const LeaderboardLeagueAssets& assets, const std::string& id) {
    const auto picture = assets.Pallete ? assets.Pallete->MainImage : nullptr;
    shown += id + ": " + assets.LeagueName + (picture && picture->IsDrawn ? ", " : " without a picture, ");
  };
  const auto ask = [&](const char* league) {
    LeaderboardFacade::LoadLeaderboardLeagueAssets(loader, Leagues()->GetLeague("raid_league", league), show);
  };
  ask("golden");
  ask("silver");
  EXPECT_TRUE(App->FramesUntil([&] { return !shown.empty(); }));
  ask("bronze");
  ask("");  // no such league: the answer comes at once, without a look
  App->Frames(60);
  ask("bronze");
  loader.Dispose();
  App->Frames(60);
  EXPECT_EQ(shown, "palette_league_silver: SILVER LEAGUE, :  without a picture, ");
}

}  // namespace
}  // namespace Quib
