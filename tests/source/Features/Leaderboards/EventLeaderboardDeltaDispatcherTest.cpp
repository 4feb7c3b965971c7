#include "source/Features/Leaderboards/EventLeaderboardDeltaDispatcher.h"

#include "tests/support/GameServer.h"

namespace Quib {
namespace {

struct EventLeaderboardDeltaDispatcherTest : Client::GameServerTest {};

TEST_F(EventLeaderboardDeltaDispatcherTest, PointsOfEveryResponseAreReported) {
  std::string reported;
  auto report = [&reported](const EventLeaderboardDeltaDispatcher::Deltas& deltas) {
    for (const auto& [leaderboard, points] : deltas) reported += leaderboard + " " + std::to_string(points.at(0)) + " ";
  };
  for (int32_t i = 0; i < 2; ++i) EventLeaderboardDeltaDispatcher::Instance().DispatchCallback.Add(report);
  Client::TResponseWrapper reply;
  reply.EventLeaderboardsDeltas = {{"race", {5}}, {"hunt", {7}}};
  SendRequest("with");
  Server.Release("with", {Client::Encoded(reply)});
  EXPECT_TRUE(WaitForReceived({"with"}));
  SendRequest("without");
  Server.Release("without");
  EXPECT_TRUE(WaitForReceived({"with", "without"}));
  EXPECT_EQ(reported, "hunt 7 race 5 hunt 7 race 5 ");
}

}  // namespace
}  // namespace Quib
