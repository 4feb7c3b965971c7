#include "source/Features/Leaderboards/EventLeaderboardInfo.h"

#include "engine/Application.h"
#include "engine/core/Time.h"
#include "protocol/event_leaderboard_config.h"
#include "tests/support/TestFolder.h"

#include <gtest/gtest.h>

namespace Quib {
namespace {

using Competitors = EventLeaderboardInfo::Competitors;
using enum EEventLeaderboardState;

struct EventLeaderboardInfoTest : testing::Test {
  EventLeaderboardInfo Event;

  static EventLeaderboardCompetitor At(int32_t position, int32_t score) {
    EventLeaderboardCompetitor competitor;
    competitor.Id = std::to_string(score);  // each competitor is named after the first score
    competitor.Position = position;
    competitor.Score = score;
    return competitor;
  }
  std::string Standing() {
    const Competitors* standing = Event.FindStanding(0);
    std::string text = standing ? "" : "unknown";
    for (const auto& one : standing ? *standing : Competitors())
      text += std::to_string(one.Position) + ":" + one.Id + " ";
    return text;
  }
};

TEST_F(EventLeaderboardInfoTest, PointsMoveThePlayerPastLowerScores) {
  const Competitors all{At(1, 300), At(2, 200), At(45, 100), At(46, 50)};
  struct {
    int32_t Points;
    const char* Standing;
  } cases[] = {{25, "1:300 2:200 45:100 46:50 "},
               {100, "1:300 2:200 45:100 46:50 "},  // as many points as the second, who had them first and stays ahead
               {150, "1:300 2:100 3:200 46:50 "},
               {250, "1:100 2:300 3:200 46:50 "}};
  for (const auto& [points, standing] : cases) {
    Event.SetOutdated();
    Event.ApplyStanding(0, all[2], all);
    Event.AddCompetitorScore(points);
    EXPECT_EQ(Standing(), standing) << points;
  }
  Event.ApplyStanding(0, At(7, 100), all);  // the page doesn't contain the player
  Event.AddCompetitorScore(1);
  EXPECT_EQ(Standing(), "unknown");
  Event.ApplyStanding(0, At(EventLeaderboardCompetitor::NoPosition, 0), all);
  Event.AddCompetitorScore(10);  // only the server knows to which place the points lead
  EXPECT_EQ(Standing(), "unknown");
}

TEST_F(EventLeaderboardInfoTest, TheStateFollowsTheServersTime) {
  Event.StartDate = 10'000;
  Event.ClaimDate = 20'000;
  Event.EndDate = 30'000;
  Event.RemovalAfterClaimDate = 25'000;
  struct {
    int64_t Time;
    int32_t Score;
    bool IsClaimed;
    EEventLeaderboardState State;
    float Seconds;
  } cases[] = {{4'000, 0, false, Preview, 6}, {12'000, 0, false, Started, 8}, {22'000, 0, false, DidNotParticipate, 8},
               {22'000, 5, false, Claim, 8},  {22'000, 5, true, Claimed, 3},  {26'000, 5, true, Ended, 0},
               {30'000, 5, false, Ended, 0}};
  for (const auto& [time, score, isClaimed, state, seconds] : cases) {
    Event.Competitor.Score = score;
    Event.Claimed = isClaimed;
    EXPECT_EQ(Event.GetRemainingTimeAndRefreshState(time), seconds) << time;
    EXPECT_EQ(Event.State, state) << time;
  }
}

TEST_F(EventLeaderboardInfoTest, MilestonesAreReachedOnce) {
  Client::TLeaderboardEventConfig record;
  for (int32_t score : {100, 250}) record.Milestones.emplace_back().MilestoneScore = score;
  Event.Config = std::make_shared<EventLeaderboardConfig>(record);
  std::string reached;
  for (int32_t i = 0; i < 6; ++i) reached += Event.AddCompetitorScore(50) ? "!" : ".";
  EXPECT_EQ(reached, ".!..!.");
  EXPECT_FALSE(Event.Config->GetCurrentMilestone(250));
}

}  // namespace
}  // namespace Quib
