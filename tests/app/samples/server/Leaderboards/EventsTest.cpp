// The rankings of events, and how battles change the player's position.
#include "app/samples/server/Alliances.h"
#include "app/samples/server/Leaderboards.h"
#include "app/samples/server/Mail.h"
#include "protocol/event_leaderboard_config.h"
#include "protocol/event_leaderboards.h"
#include "source/Features/Leaderboards/EventLeaderboardFacade.h"
#include "source/Features/Leaderboards/LeaderboardFacade.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "tests/support/PlayedModes.h"

namespace Quib {
namespace {

struct EventsTest : PlayedModes {
  static Engine::Ref<EventLeaderboardFacade> Events() { return Locator().Resolve<EventLeaderboardFacade>(); }
  static std::shared_ptr<EventLeaderboardInfo> Race() { return Events()->GetEventLeaderboardInfo("race_1"); }
  // Returns the positions that the game knows: "1 2 3! " for a player who is third.
  std::string Standing(int32_t tier, bool isPlayerTier = false) {
    std::string text;
    bool isKnown = false;
    Events()->GetLeaderboardTierCompetitors(
        "race_1", tier, isPlayerTier, [&](const std::string&, int32_t, const auto& competitors) {
          isKnown = true;
          for (const auto& competitor : competitors) {
            text += std::to_string(competitor.Position) + (competitor.IsCurrentPlayer ? "! " : " ");
          }
        });
    EXPECT_TRUE(App->FramesUntil([&] { return isKnown; }));
    return text;
  }
};

TEST_F(EventsTest, ABattleImprovesThePositionWithoutARequest) {
  ASSERT_TRUE(App->FramesUntil([] { return Race() != nullptr; }));
  EventLeaderboardFacade::Leaderboards all;
  EXPECT_EQ(Events()->GetEventLeaderboards(all, true, false), 2);
  ASSERT_EQ(all.size(), 3u);
  EXPECT_EQ(all[0]->CompetitiveLeaderboardId, "raid_league");  // in the server's order
  EXPECT_EQ(all[2]->State, EEventLeaderboardState::Started);

  EXPECT_EQ(Standing(0), "1 2 3 ");
  EXPECT_EQ(Standing(1), "4 5 6 7 8 9 10 11 12 13 14 ");  // the player has no points yet
  ASSERT_TRUE(Fight("campaign"));
  ASSERT_TRUE(Leave());
  EXPECT_EQ(Race()->Competitor.Score, 30);
  EXPECT_EQ(Standing(1, true), "4 5 53 54 55 56 57 58 59! 60 61 ");
  const int32_t requests = Server.Count("/leaderboards/event/getLeaderboardView");
  ASSERT_TRUE(Fight("campaign"));
  ASSERT_TRUE(Leave());
  EXPECT_EQ(Race()->Competitor.Score, 60);
  EXPECT_EQ(Standing(1), "4 5 53 54 55 56! 57 58 59 60 61 ");
  EXPECT_EQ(Server.Count("/leaderboards/event/getLeaderboardView"), requests);
  ASSERT_TRUE(Fight("tower"));  // its reward also gives points
  const int32_t score = 60 + 20 + 10 * End()->Stars;
  ASSERT_TRUE(Leave());
  EXPECT_EQ(Race()->Competitor.Score, score);
  EXPECT_EQ(Server.Player().Of<Samples::EventPoints>()->ByEvent["race_1"], score);
}

TEST_F(EventsTest, AnotherPlayerAppearsInTheRanking) {
  {
    auto world = Server.World();
    world->Register("ben").Of<Samples::EventPoints>().ByEvent["race_1"] = 1000;
  }
  std::string best;
  Events()->GetLeaderboardTierCompetitors(
      "race_1", 0, false, [&best](const std::string&, int32_t, const auto& reported) { best = reported.at(0).Name; });
  EXPECT_TRUE(App->FramesUntil([&best] { return !best.empty(); }));
  EXPECT_EQ(best, "ben");
}

// By mail. If an alliance reaches a milestone, all its members get the reward.
TEST_F(EventsTest, EachMilestoneIsRewardedOnce) {
  {
    auto world = Server.World();
    Samples::ServerPlayer& ben = world->Register("ben");
    auto& facts = world->Of<Samples::Alliances>().ById["Owls"].Facts;
    facts.AllianceId = facts.Name = "Owls";
    for (Samples::ServerPlayer* member : {&world->Players.begin()->second, &ben}) {
      member->Of<Samples::Membership>() = {"Owls", "Owls", Client::TEStateInAlliance::JOINED, 1};
      facts.Players.emplace_back().Id = member->Id;
    }
  }
  const auto win = [this](int32_t points) {
    Server.RunAsPlayer([points](Samples::ServerCall& call) { Samples::AddEventPoints(call, points); });
    std::string reported;
    const auto world = Server.World();
    for (Samples::ServerPlayer* member : {&world->Players.begin()->second, &world->Players.at("ben")}) {
      for (const auto& letter : member->Of<Samples::Mail>().Letters) {
        if (letter.TitleLocKey != "race_name" && letter.TitleLocKey != "cup_name") continue;
        const auto& prize = letter.ClaimablePrizes.at(0);
        reported += std::string(letter.TitleLocKey) + " " + std::to_string(prize.Amount) + " " +
                    std::string(prize.ItemId) + ", ";
      }
      reported += "; ";
    }
    return reported;
  };
  EXPECT_EQ(win(40), "; ; ");
  EXPECT_EQ(win(10), "race_name 100 gold, cup_name 100 gold, ; cup_name 100 gold, ; ");
  EXPECT_EQ(win(10), "race_name 100 gold, cup_name 100 gold, ; cup_name 100 gold, ; ");
}

TEST_F(EventsTest, APendingPageIsRequestedOnce) {
  ASSERT_TRUE(App->FramesUntil([] { return Race() != nullptr; }));
  const int32_t requests = Server.Count("/leaderboards/event/getLeaderboardView");
  int32_t responses = 0;
  for (int32_t tap = 0; tap < 2; ++tap) {
    Events()->GetLeaderboardTierCompetitors("race_1", 0, false, [&responses](const auto&...) { ++responses; });
  }
  // Both callers must be answered, otherwise a page would stay empty.
  EXPECT_TRUE(App->FramesUntil([&responses] { return responses == 2; }));
  EXPECT_EQ(Standing(0), "1 2 3 ");
  EXPECT_EQ(Server.Count("/leaderboards/event/getLeaderboardView"), requests + 1);
}

// As operators do after an outage.
TEST_F(EventsTest, AnExtendedEventIsListedAgain) {
  const auto isOn = [] {
    EventLeaderboardFacade::Leaderboards all;
    Events()->GetEventLeaderboards(all, false, false);
    return !all.empty() && all[0]->InstanceId == "race_1" && all[0]->State == EEventLeaderboardState::Started;
  };
  ASSERT_TRUE(App->FramesUntil(isOn));
  Server.AdvanceTime(5 * Day);
  Events()->ForceUpdateLeaderboards();
  ASSERT_TRUE(App->FramesUntil([&] { return !isOn(); }));
  WaitForResponses();
  Server.AlterResponses([](Client::TBase& record) {
    auto* response = dynamic_cast<Client::TGetLeaderboardsResponse*>(&record);
    if (!response) return;
    for (auto& event : response->LeaderboardEvents) {
      event.ClaimDate = event.ClaimDate + 7 * Day;
      event.EndDate = event.EndDate + 7 * Day;
    }
  });
  int32_t changes = 0;
  Events()->OnEventListHasChanged().Add([&changes] { ++changes; });
  for (int32_t request = 0; request < 2; ++request) {
    Events()->ForceUpdateLeaderboards();
    WaitForResponses();
    EXPECT_TRUE(isOn());
    EXPECT_EQ(changes, 1);
  }
}

// The next event may have other rewards, while the last one must keep its own for players who view or claim them.
TEST_F(EventsTest, EachRaceHasItsOwnMilestones) {
  ASSERT_TRUE(App->FramesUntil([] { return Race() != nullptr; }));
  Server.AlterResponses([](Client::TBase& record) {
    auto* response = dynamic_cast<Client::TGetLeaderboardsResponse*>(&record);
    if (!response) return;
    Client::TLeaderboardEventInfo next = response->LeaderboardEvents.at(0);
    next.InstanceId = "race_2";
    response->LeaderboardEvents.push_back(next);
    for (auto& config : response->LeaderboardEventConfigs) config.Milestones.at(0).MilestoneScore = 70;
  });
  Events()->ForceUpdateLeaderboards();
  ASSERT_TRUE(App->FramesUntil([] { return Events()->GetEventLeaderboardInfo("race_2") != nullptr; }));
  EXPECT_EQ(Events()->GetEventLeaderboardInfo("race_2")->NextMilestone()->MilestoneScore, 70);
  EXPECT_EQ(Race()->NextMilestone()->MilestoneScore, 50);
}

TEST_F(EventsTest, ARestartedEventCountsFromItsNewStart) {
  ASSERT_TRUE(App->FramesUntil([] { return Race() != nullptr; }));
  ASSERT_TRUE(Fight("campaign"));
  ASSERT_TRUE(Leave());
  struct {
    int64_t PutOffBy;
    EEventLeaderboardState State;
    int32_t Score;
  } cases[] = {{0, EEventLeaderboardState::Started, 30},  // the game may know about more points than the list
               {2 * Hour, EEventLeaderboardState::Preview, 10},
               {Hour / 2, EEventLeaderboardState::Started, 10}};
  for (const auto& [by, state, score] : cases) {
    Server.AlterResponses([by](Client::TBase& record) {
      auto* response = dynamic_cast<Client::TGetLeaderboardsResponse*>(&record);
      if (!response) return;
      auto& race = response->LeaderboardEvents.at(0);
      race.StartDate = race.StartDate + by;
      race.CompetitorInformation->PlayerInformation->Score = 10;
    });
    Events()->ForceUpdateLeaderboards();
    WaitForResponses();
    EventLeaderboardFacade::Leaderboards all;
    Events()->GetEventLeaderboards(all, false, false);
    EXPECT_EQ(Race()->State, state) << by;
    EXPECT_EQ(Race()->Competitor.Score, score) << by;
  }
}

TEST_F(EventsTest, APlayerWithPointsClaimsTheRewardOnce) {
  ASSERT_TRUE(App->FramesUntil([] { return Race() != nullptr; }));
  ASSERT_TRUE(Fight("campaign"));
  ASSERT_TRUE(Leave());
  Server.AdvanceTime(3 * Day);
  Events()->ForceUpdateLeaderboards();
  EventLeaderboardFacade::Leaderboards all;
  ASSERT_TRUE(App->FramesUntil([&] {
    Events()->GetEventLeaderboards(all, false, true);
    return !all.empty() && all[0]->State == EEventLeaderboardState::Claim;
  }));
  const int32_t requests = Server.Count("/leaderboards/event/getLeaderboardView");
  for (int32_t tap = 0; tap < 2; ++tap) Events()->StartClaim(Race());
  ASSERT_TRUE(App->FramesUntil([] { return Shows("RANKING_LEADERBOARDS"); }));
  EXPECT_EQ(Server.Count("/leaderboards/event/getLeaderboardView"), requests + 1);
  const auto context =
      UIManagerUtils::GetContextForState("RANKING_LEADERBOARDS").Get<EventLeaderboardClaimRewardsContext>();
  ASSERT_EQ(context.Finalists.size(), 4u);
  EXPECT_EQ(context.Finalists[3].Position, 59);
  const int32_t gold = Has("gold");
  EXPECT_TRUE(App->FramesUntil([&] { return Has("gold") == gold + 300; }));  // the claiming screen requests the rewards
  Events()->GetEventLeaderboards(all, false, false);
  EXPECT_EQ(all[0]->State, EEventLeaderboardState::Claimed);
}

TEST_F(EventsTest, AClaimWhoseResponseIsLostIsNotOfferedAgain) {
  ASSERT_TRUE(App->FramesUntil([] { return Race() != nullptr; }));
  ASSERT_TRUE(Fight("campaign"));
  ASSERT_TRUE(Leave());
  Server.AdvanceTime(3 * Day);
  const int32_t gold = Has("gold");
  Server.InjectFault("/leaderboards/event/claimLeaderboardReward", Samples::Fault::Broken);
  std::string shown;
  Events()->ClaimRewards("race_1", [&shown](const auto& drops) {
    for (const auto& drop : drops) shown += drop->ItemId + " " + std::to_string(drop->Amount);
  });
  EXPECT_TRUE(WaitInRealTime([&] { return Has("gold") == gold + 300; }));
  EXPECT_TRUE(WaitInRealTime([] { return Race()->Claimed; }));
  EXPECT_EQ(shown, "gold 300");
}

TEST_F(EventsTest, ARewardCanBeClaimedWithoutAnEndOfTheClaimPeriod) {
  ASSERT_TRUE(App->FramesUntil([] { return Race() != nullptr; }));
  ASSERT_TRUE(Fight("campaign"));
  ASSERT_TRUE(Leave());
  Server.AdvanceTime(3 * Day);
  Server.AlterResponses([](Client::TBase& record) {
    if (auto* claim = dynamic_cast<Client::TClaimLeaderboardRewardResponse*>(&record)) *claim = {};
  });
  const int32_t gold = Has("gold");
  Events()->ClaimRewards("race_1", {});
  EXPECT_TRUE(WaitInRealTime([&] { return Has("gold") == gold + 300; }));
  EXPECT_TRUE(Race()->Claimed);
}

}  // namespace
}  // namespace Quib
