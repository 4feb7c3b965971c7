/*
 * Checks the parsers for messages pushed during an arena tournament: a pool's state, a defended
 * battle and the leaderboard. JSON text goes straight into a parser and the resulting structure is
 * compared. Messages that lack a required member must throw an Engine::Error.
 */
#include "source/Features/Arena/ArenaPusherMessages.h"

#include <gtest/gtest.h>

namespace Quib {

TEST(ArenaPusherMessagesTest, PoolMessagesAreReadAndIncompleteOnesRejected) {
  const ArenaPusherBattleStateParser states;
  // A state may come as a name or as a number in text, so "2" is Claimable. An unknown name falls
  // back to Waiting rather than failing.
  for (auto [name, state] : {std::pair("WAITING", EDuelState::Waiting),
                             {"BATTLES_READY", EDuelState::BattlesReady},
                             {"2", EDuelState::Claimable},
                             {"LATER", EDuelState::Waiting}}) {
    const auto reported =
        states.ParseMessage(R"({ "totalPlayers": 12.0, "arenaEventState": ")" + std::string(name) + "\" }");
    EXPECT_EQ(reported.DuelState, state) << name;
    EXPECT_EQ(reported.CompetitorsCount, 12);
  }
  // The number of players is required, unlike a known state.
  EXPECT_THROW(states.ParseMessage(R"({ "arenaEventState": "WAITING" })"), Engine::Error);
  EXPECT_THROW(ArenaPusherBattleDefendedParser().ParseMessage(R"({ "battleId": "b" })"), Engine::Error);
}

TEST(ArenaPusherMessagesTest, ALeaderboardContainsEachPlayersDefenders) {
  const auto reported = ArenaPusherLeaderboardParser().ParseMessage(R"({ "version": 3, "playerInfoList": [
    { "competitorInfo": { "playerId": "ann", "playerLevel": 9, "playerScore": 50, "finishedBattles": 0 } },
    { "competitorInfo": { "playerId": "bob", "playerScore": 40, "finishedBattles": 2 }, "defenders": [
      { "identifier": "ember", "level": 5, "quality": 2, "evolution": 1, "promotion": 4,
        "boostMapList": [ { "stat": 3, "value": 1500 } ], "gadgets": [ { "stats": { "1": 200 } } ] } ] } ] })");
  ASSERT_EQ(reported.Competitors.size(), 2u);
  EXPECT_EQ(reported.Version, 3);
  EXPECT_FALSE(reported.Competitors[0]->HasScore);  // no finished battle yet, so the score doesn't count
  EXPECT_TRUE(reported.Competitors[1]->HasScore);
  const Arena::Character& ember = reported.Competitors[1]->Defenders.at(0);
  EXPECT_EQ(ember.ActivePromotion, 4);
  // Boosts arrive in ten-thousandths: 1500 is 0.15, and the gadget's 200 is 0.02.
  EXPECT_EQ(float(ember.StatBoosts.at(Battle::EStatBoostType(3))), 0.15f);
  EXPECT_EQ(float(ember.GadgetsTotalBoosts.at(Battle::EStatBoostType(1))), 0.02f);
}

}  // namespace Quib
