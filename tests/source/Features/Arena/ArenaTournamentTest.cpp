/*
 * Checks the state a device keeps of one arena tournament: battles done, the pool's phase, the
 * mark on the battle log, countdown, rewards and leaderboard. Server responses are played by
 * handing the tournament new pools, details or leaderboards, and the tests look at how they merge
 * with what is already known. The player is "me" throughout, set as the account's owner by the
 * fixture, which also registers the fake facades that the tournament finds through the service
 * locator.
 */
#include <gtest/gtest.h>

#include "engine/Application.h"
#include "framework/Framework.h"
#include "framework/Locator/ServiceFactory.h"
#include "source/Features/Arena/ArenaTournamentFacade.h"
#include "source/Features/Arena/ArenaTournamentInfo.h"
#include "source/Features/Leaderboards/LeaderboardFacade.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Catalogue/FeatureItemService.h"

namespace Quib {
namespace {

// Keeps the marks of changed battle logs in a set in memory, by pool.
struct Tournaments : ArenaTournamentFacade {
  bool HasBattleLogChanged(const std::string& poolId) const override { return Changed.contains(poolId); }
  void AddHasBattleLogChanged(const std::string& poolId) override { Changed.insert(poolId); }
  void RemoveHasBattleLogChanged(const std::string& poolId) override { Changed.erase(poolId); }
  std::set<std::string> Changed;
};
// Puts the player in the league "gold", the one for which the reward test supplies rewards.
struct Leagues : LeaderboardFacade {
  std::string GetLeaderboardId(PlayerFeatureType) const override { return "board"; }
  std::string GetPlayerLeagueId(const std::string&) const override { return "gold"; }
};

struct ArenaTournamentTest : testing::Test {
  Engine::Application App;
  Tournaments Facade;
  Leagues Leaderboards;

  // The framework is added before the application starts, and the fakes are registered before a
  // test creates its first tournament.
  ArenaTournamentTest() {
    Morvent::AddFramework();
    App.Start();
    auto& locator = Glidan::ServiceFactory::Instance();
    locator.RegisterSingleton<ArenaTournamentFacade>(Engine::Ref<ArenaTournamentFacade>(Facade));
    locator.RegisterSingleton<LeaderboardFacade>(Engine::Ref<LeaderboardFacade>(Leaderboards));
    AccountSystem::Instance().AccountData = LoginData{.Owner = "me"};
  }
  static ArenaTournamentBattleDetail Battle(const std::string& attacker, const std::string& defender, bool counts) {
    return {.AttackerId = attacker, .DefenderId = defender, .HasValidScore = counts};
  }
  // The sprint starts at 1000 milliseconds, the same moment the countdown test uses as the
  // present.
  static std::shared_ptr<ArenaTournamentBattleInfo> Pool(EDuelState state) {
    auto pool = std::make_shared<ArenaTournamentBattleInfo>();
    pool->PoolId = "pool";
    pool->DuelState = state;
    pool->SprintStartTimestamp = 1000;
    return pool;
  }
  static std::shared_ptr<TournamentCompetitorInfo> Competitor(const std::string& id, int64_t score, int32_t battles) {
    auto competitor = std::make_shared<TournamentCompetitorInfo>();
    competitor->Id = id;
    competitor->Score = score;
    competitor->TotalBattlesDone = battles;
    return competitor;
  }
  static std::string Shown(const ArenaTournamentLeaderboard& board) {
    std::string all;
    for (const auto& one : board.Competitors()) all += one->Id + " ";
    return all;
  }
};

TEST_F(ArenaTournamentTest, LocalBattlesCountUntilTheServerReportsThem) {
  ArenaTournamentInfo tournament({.PoolSize = 3, .AllowedBattles = 1}, {});
  // Without a pool there is nobody to fight.
  EXPECT_FALSE(tournament.IsPlayerElegibleToBattle());
  tournament.BattleInfo = Pool(EDuelState::BattlesReady);
  tournament.BattleInfo->DetailsDictionary["me"] = {Battle("me", "a", true), Battle("me", "b", false)};
  tournament.BattleInfo->DetailsDictionary["a"] = {Battle("a", "me", true), Battle("a", "b", true)};
  // The attack on "b" has no valid score and doesn't count. With the defence against "a" the total
  // is 2; the battle between "a" and "b" doesn't concern the player.
  EXPECT_EQ(tournament.GetNumberOfAttackedBattles(), 1);
  EXPECT_EQ(tournament.GetNumberOfAttackedAndDefendedBattles(), 2);
  EXPECT_TRUE(tournament.IsPlayerElegibleToBattle());
  // A pool of 3 has two opponents with one battle each, so two attacks are the limit. The attack
  // known just to the device is the second and uses it up.
  tournament.BattleInfo->LocalStoredDetailsDictionary["me"] = {Battle("me", "b", true)};
  EXPECT_EQ(tournament.GetNumberOfAttackedBattles(), 2);
  EXPECT_TRUE(tournament.AreBattlesDone());
  tournament.UpdateOrCrateLeaderboard(std::make_shared<ArenaTournamentLeaderboard>(
      "t", 1, ArenaTournamentLeaderboard::CompetitorList{Competitor("me", 5, 1)}));
  // The leaderboard's number replaces the one counted on the device.
  EXPECT_EQ(tournament.GetNumberOfAttackedBattles(), 1);
}

TEST_F(ArenaTournamentTest, AnOutdatedResponseDoesNotReopenAPool) {
  ArenaTournamentInfo tournament({}, {});
  // The states of a pool move forward. The last response is older than what is known, so its
  // BattlesReady is not taken over.
  for (EDuelState state : {EDuelState::BattlesReady, EDuelState::Claimable, EDuelState::BattlesReady}) {
    tournament.UpdateOrCreateBattleStatus(Pool(state));
  }
  EXPECT_EQ(tournament.BattleInfo->DuelState, EDuelState::Claimable);
}

TEST_F(ArenaTournamentTest, AttacksMarkTheBattleLogUntilItIsViewed) {
  ArenaTournamentInfo tournament({}, {});
  tournament.UpdateOrCreateBattleStatus(Pool(EDuelState::BattlesReady));
  tournament.BattleInfo->LocalStoredDetailsDictionary["me"] = {Battle("me", "b", true)};
  auto newer = Pool(EDuelState::BattlesReady);
  // A battle between two others must not mark the log; the attack on "me" added further down does.
  newer->DetailsDictionary["a"] = {Battle("a", "b", true)};
  tournament.UpdateOrCreateBattleStatus(newer);
  EXPECT_FALSE(tournament.HasBattleLogChanged);
  newer->DetailsDictionary["a"].push_back(Battle("a", "me", true));
  tournament.UpdateBattleDetails(newer->DetailsDictionary);
  EXPECT_TRUE(tournament.HasBattleLogChanged);
  // The battle stored on the device survives the new pool and its details, as the server hasn't
  // reported it yet.
  EXPECT_EQ(tournament.BattleInfo->LocalStoredDetailsDictionary.size(), 1u);
  // Receiving the same details again must not remove the mark before the player has looked.
  tournament.UpdateBattleDetails(newer->DetailsDictionary);
  EXPECT_TRUE(tournament.HasBattleLogChanged);
  tournament.MarkBattleLogAsSeen();
  // These attacks were known when the log was viewed, so they don't mark it again.
  tournament.UpdateBattleDetails(newer->DetailsDictionary);
  EXPECT_FALSE(tournament.HasBattleLogChanged);
}

TEST_F(ArenaTournamentTest, TheCountdownShowsThePlayersNextPhase) {
  using State = ELiveOpsEventState;
  ArenaTournamentInfo tournament({.SprintDuration = 20000, .SprintClaimDuration = 5000}, {});
  struct Moment {
    State Event;
    std::optional<EDuelState> Pool;  // none: the player doesn't take part
    float Seconds;
  };
  // Times are in milliseconds and the present is 1000. A preview counts to the start: 10000 - 1000
  // gives 9 seconds. Without a pool, or while it waits, the event's end counts: 89. Ready battles
  // count to the sprint's end at 1000 + 20000, so 20, and claiming lasts 5 seconds more, so 25. In
  // the event's Claim phase the pool's claim end is used even if the pool still says BattlesReady.
  for (const Moment& moment : {Moment{State::Preview, {}, 9},
                               {State::Started, {}, 89},
                               {State::Started, EDuelState::Waiting, 89},
                               {State::Started, EDuelState::BattlesReady, 20},
                               {State::Started, EDuelState::Claimable, 25},
                               {State::Claim, EDuelState::BattlesReady, 25},
                               {State::Claim, {}, 89}}) {
    tournament.UpdateTournament({.EventState = moment.Event, .StartDate = 10000, .EventEndDate = 90000});
    tournament.BattleInfo = moment.Pool ? Pool(*moment.Pool) : nullptr;
    EXPECT_FLOAT_EQ(tournament.GetRemainingSecondsToChangeState(1000), moment.Seconds)
        << Engine::EnumName(moment.Event) << moment.Pool.has_value();
  }
  // The end at 90000 has passed by 10 seconds. That shows as 0 unless the caller asks for negative
  // values.
  EXPECT_FLOAT_EQ(tournament.GetRemainingSecondsToChangeState(100000), 0);
  EXPECT_FLOAT_EQ(tournament.GetRemainingSecondsToChangeState(100000, true), -10);
}

TEST_F(ArenaTournamentTest, BeforeTheBattlesOnlyTheSignOfTheMasksIsShown) {
  std::vector<RankedReward> rewards(7);
  // Ranks count from 1, places in the vector from 0.
  for (int32_t rank = 1; rank <= 7; ++rank) rewards[size_t(rank - 1)].RankNumber = rank;
  ArenaTournamentInfo tournament({.RewardsByLeague = {{"gold", rewards}}, .RewardMasks = true}, {});
  // Of seven ranks the fourth is the middle and gains nothing; better ranks win masks and worse
  // ones lose them. The amount stays a "?" until the pool gives it.
  for (auto [rank, text] : {std::pair(3, "+?"), {4, "+0"}, {5, "-?"}}) {
    EXPECT_EQ(tournament.GetArenaMaskCountInfoByRank(rank).GetMaskCountText(), text);
  }
  tournament.BattleInfo = Pool(EDuelState::Claimable);
  // Once a pool exists its numbers are used, and a rank without one, such as 3, shows no masks.
  tournament.BattleInfo->PossibleMaskScoresByRank[2] = -12;
  EXPECT_EQ(tournament.GetArenaMaskCountInfoByRank(2).GetMaskCountText(), "-12");
  EXPECT_FALSE(tournament.GetArenaMaskCountInfoByRank(3).ShowMasks);
  EXPECT_EQ(tournament.GetRankRewards("gold", 7)->RankNumber, 7);
  // An unknown league gives null, not an empty reward.
  EXPECT_EQ(tournament.GetRankRewards("wood", 1), nullptr);
}

TEST_F(ArenaTournamentTest, RankChangesKeepTheObjectsOfCompetitors) {
  ArenaTournamentLeaderboard board(
      "t", 1, {Competitor("me", 0, 0), Competitor("idle", 0, 0), Competitor("b", 0, 2), Competitor("a", 9, 1)});
  // The higher score leads. "idle" and "me" are equal in score and battles, so their ids decide,
  // whatever order they arrived in.
  EXPECT_EQ(Shown(board), "a b idle me ");
  const auto b = board.GetCompetitorById("b");
  // The new list names "b" twice, but it appears once. Its existing object is updated in place, so
  // a pointer held elsewhere sees the new score.
  board.Update(2, {Competitor("me", 5, 1), Competitor("b", 7, 3), Competitor("b", 7, 3)});
  EXPECT_EQ(Shown(board), "b me ");
  EXPECT_EQ(board.Competitors()[0], b);
  EXPECT_EQ(b->Score, 7);
  // "a" is gone from the ranking but can still be found by id.
  EXPECT_TRUE(board.GetCompetitorById("a"));
}

}  // namespace
}  // namespace Quib
