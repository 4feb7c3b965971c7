// What a manipulated client can send, and how the server responds.
#include "app/samples/server/Battles.h"
#include "protocol/campaign_operations.h"
#include "protocol/endpoints/battle.h"
#include "protocol/endpoints/competition.h"
#include "protocol/envelope.h"
#include "protocol/event_leaderboards.h"
#include "protocol/raid_operations.h"
#include "protocol/tower_operations.h"
#include "tests/support/PlayedModes.h"

namespace Quib {
namespace {

using enum Client::TECustomErrorType;

struct AlteredGameTest : PlayedModes {};

TEST_F(AlteredGameTest, AFalseBattleResultCountsAsADefeat) {
  // Gives the server other defenders than those the game fights.
  UnseenBattle::Begins.Add([this](const Battle::BattleInstance&) {
    const auto world = Server.World();
    world->Players.begin()->second.Of<Samples::Battles>().Open->Parameters.Defenders[0].Level = 90;
  });
  const int32_t trophies = Has("trophies");
  ASSERT_TRUE(Fight("raid"));
  EXPECT_TRUE(App->FramesUntil([] { return Shows("ERROR"); }));
  EXPECT_TRUE(App->FramesUntil([&] { return Has("trophies") == trophies - 5; }));
}

TEST_F(AlteredGameTest, ATeamHoldsEachCharacterOnceAndNoMoreThanFour) {
  const struct {
    std::vector<std::string> Team;
    Client::TECustomErrorType Refusal;
  } cases[] = {
      {{"chief", "judge", "mend", "wall"}, {}},
      {std::vector<std::string>(12, "chief"), ERROR_BATTLE_INVALID_PLAYER_STATE},
      {{"chief", "judge", "mend", "wall", "sage"}, ERROR_BATTLE_INVALID_PLAYER_STATE},
      {{"ember"}, ERROR_BATTLE_MISSING_PARAMETERS},
  };
  ModePlayer::Begin("raid");  // only rivals that the server has offered can be raided
  ASSERT_TRUE(App->FramesUntil([] { return CanSee("SET_ATTACKERS"); }));
  ModePlayer::GiveUp();
  Client::TStartRaidRequest raid;
  raid.MatchmakingTargetId = "match_marlow";
  for (const auto& [team, refusal] : cases) {
    SCOPED_TRACE(team.size());
    raid.Attackers = team;
    EXPECT_EQ(SendRawRequest<Client::StartRaidV2>(raid), refusal);
  }
}

TEST_F(AlteredGameTest, TheServerRefusesUselessPurchases) {
  Client::TRefreshStageRequest wins;
  wins.StageId = "stage_peaks_1";  // has some left
  EXPECT_EQ(SendRawRequest<Client::RefreshStage>(wins), ERROR_CORE_CAMPAIGN_CONTROLLER_STILL_AVAILABLE_TRIES);
  Server.AdvanceTime(8 * Day);  // by then the towers have closed
  Client::TEnduranceTowerReviveRequest revival;
  revival.EventId = "climb_1";
  revival.CharacterId = "chief";
  revival.ItemId = "iron";
  EXPECT_EQ(SendRawRequest<Client::EnduranceTowerRevive>(revival), ERROR_ENDURANCE_TOWER_EVENT_INVALID);
  Client::TEnduranceTowerStartBattleRequest battle;
  battle.EventId = "climb_1";
  battle.StageId = "cellar_door";
  battle.Attackers = {"chief"};
  EXPECT_EQ(SendRawRequest<Client::EnduranceTowerStartBattle>(battle), ERROR_ENDURANCE_TOWER_EVENT_INVALID);
}

TEST_F(AlteredGameTest, AnyRangeOfTheRankingCanBeRequested) {
  for (const auto [start, size] :
       {std::pair(-5, 10), {0, -1}, {1'000, 10}, {std::numeric_limits<int32_t>::max(), 10}}) {
    SCOPED_TRACE(start);
    Client::TGetLeaderboardViewRequest view;
    view.LeaderboardInstanceId = "race_1";
    view.StartPoint = start;
    view.Size = size;
    EXPECT_EQ(SendRawRequest<Client::GetLeaderboardView>(view), Client::TECustomErrorType());
  }
}

}  // namespace
}  // namespace Quib
