#include "source/Features/Leaderboards/EventLeaderboardDeltaDispatcher.h"

#include "tests/support/GameServer.h"

namespace Quib {
namespace {

struct EventLeaderboardDeltaDispatcherTest : Client::GameServerTest {};

TEST_F(EventLeaderboardDeltaDispatcherTest, PointsOfEveryResponseAreReported) {
  std::string told;
  auto tell = [&told](const EventLeaderboardDeltaDispatcher::Deltas& deltas) {
    for (const auto& [leaderboard, points] : deltas) told += leaderboard + " " + std::to_string(points.at(0)) + " ";
  };
  for (int32_t i = 0; i < 2; ++i) EventLeaderboardDeltaDispatcher::Instance().DispatchCallback.Add(tell);
  Client::TResponseWrapper reply;
  reply.EventLeaderboardsDeltas = {{"race", {5}}, {"hunt", {7}}};
  Ask("with");
  Server.Let("with", {Client::Encoded(reply)});
  EXPECT_TRUE(UntilHeard({"with"}));
  Ask("without");
  Server.Let("without");
  EXPECT_TRUE(UntilHeard({"with", "without"}));
  EXPECT_EQ(told, "hunt 7 race 5 hunt 7 race 5 ");
}

}  // namespace
}  // namespace Quib
