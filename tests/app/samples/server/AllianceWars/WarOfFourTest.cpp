// A war of four alliances, three of which have no real players.
#include "app/samples/server/WarActions.h"
#include "protocol/saved_teams.h"
#include "source/Features/AllianceWars/AllianceWarsWarLog.h"
#include "source/Features/AllianceWars/Models/AllianceWarsEventData.h"
#include "source/Features/Teams/Team.h"
#include "tests/app/samples/server/AllianceWars/PlayedWar.h"

namespace Quib {
namespace {

struct WarOfFourTest : PlayedWar {
  void MoveResidents() {
    auto world = Server.World();
    Samples::MoveResidents(*world.operator->(), Server.Channel, Server.Time());
  }
};

TEST_F(WarOfFourTest, AnEnlistedAllianceMeetsThreeOthers) {
  ASSERT_TRUE(Join());
  Wars()->Enlist({}, {});
  ASSERT_TRUE(WaitInRealTime([] { return Wars()->GetWarPhase() == EAllianceWarsPhase::Enlisted; }));
  Server.AdvanceTime(Day);  // after a day without other players the server fills the places
  Owls()->RequestRefreshedAlliance();
  ASSERT_TRUE(WaitInRealTime([] { return Wars()->GetWarPhase() == EAllianceWarsPhase::Preparation; }));
  const auto enemies = Wars()->GetWarGroupStateInfo()->EnemyAlliancesByInvasion;
  EXPECT_EQ(std::set(enemies.begin(), enemies.end()).size(), 3u);
  for (const std::string& enemy : enemies) {
    BeginNextPhase();
    EXPECT_TRUE(WaitInRealTime([&] { return Wars()->GetCurrentEventData()->GetCurrentOpponentId() == enemy; }))
        << enemy;
    const auto map = Wars()->GetMapData(enemy);
    EXPECT_TRUE(std::ranges::any_of(
        map->Nodes, [](const auto& node) { return node->GetCurrentState() == ENodeState::AvailableToAttack; }));
  }
}

TEST_F(WarOfFourTest, OthersAttacksAppearOnTheMapAndInTheLog) {
  ASSERT_TRUE(Join());
  Samples::EnlistOthers(*Server.World());
  Wars()->Enlist({}, {});
  ASSERT_TRUE(WaitInRealTime([] { return Wars()->GetWarGroupStateInfo() != nullptr; }));
  bool isPlaced = false;
  Client::TPlayerTeam team;
  team.CharacterIds = {"chief"};
  Wars()->AssignToNode("keep", {std::make_shared<Team>(team)}, [&] { isPlaced = true; });
  ASSERT_TRUE(WaitInRealTime([&] { return isPlaced; }));
  BeginNextPhase();
  ASSERT_TRUE(WaitInRealTime([] { return Wars()->GetWarPhase() == EAllianceWarsPhase::Invasion1; }));
  std::string log;
  Wars()->OnWarLogUpdatedEvent.Add([&](const auto& entries) {
    log.clear();
    for (const auto& entry : entries) {
      log += entry->Message;
      EXPECT_NE(entry->ActorName, "") << entry->Message;
    }
  });
  const auto keep = [] { return Wars()->GetMapData("")->GetNode("keep"); };
  MoveResidents();
  EXPECT_TRUE(WaitInRealTime([&] { return keep()->GetCurrentState() == ENodeState::UnderAttack; }));
  MoveResidents();
  EXPECT_TRUE(WaitInRealTime([&] { return keep()->GetCurrentState() == ENodeState::Defeated; }));
  EXPECT_TRUE(WaitInRealTime([&] { return log.find("destroyed The keep") != std::string::npos; })) << log;
  const auto seen = [] {
    const auto& invasion = *Wars()->GetWarGroupStateInfo()->Invasion;
    return std::pair(invasion.PlayerScore.Wins, invasion.EnemyScore.Wins);
  };
  const auto counted = [this] {
    const std::string enemy = Wars()->GetWarGroupStateInfo()->Invasion->EnemyAllianceId;
    const auto world = Server.World();
    const auto& pair = Samples::PairOf(world->Of<Samples::War>(), enemy);
    const int32_t a = pair.ScoreA->Wins, b = pair.ScoreB->Wins;
    return pair.AllianceB == enemy ? std::pair(a, b) : std::pair(b, a);
  };
  EXPECT_TRUE(WaitInRealTime([&] { return counted().second > 0 && seen() == counted(); }))
      << seen().first << ":" << seen().second << " instead of " << counted().first << ":" << counted().second;
  BeginNextPhase();
  ASSERT_TRUE(WaitInRealTime([] { return Wars()->GetWarPhase() == EAllianceWarsPhase::Invasion2; }));
  log.clear();
  Wars()->UpdateWarLog();
  EXPECT_TRUE(WaitInRealTime([&] { return log.find("is defending The keep") != std::string::npos; })) << log;
}

}  // namespace
}  // namespace Quib
