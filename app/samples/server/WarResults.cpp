// The rankings of a war, its rewards, and its log.

#include <algorithm>

#include "app/samples/server/Alliances.h"
#include "app/samples/server/RewardInfos.h"
#include "app/samples/server/WarActions.h"
#include "protocol/war_queries.h"
#include "protocol/war_scores.h"
#include "source/Features/AllianceWars/Models/WarScore.h"

namespace Quib::Samples {

using namespace Client;
using enum TECustomErrorType;

// ---- Scores

static int32_t InvasionsOf(const TAllianceStatsEntry& alliance) { return alliance.InvasionsWon; }
static int32_t InvasionsOf(const TPlayerStatsEntry&) { return 0; }

// Returns the ids with the most victories, by rank. Between equal ones, the number of won invasions decides.
template <class Stats>
static SortedMap<int32_t, std::string> Rank(const Stats& stats, size_t maximum) {
  std::vector<std::tuple<int32_t, int32_t, std::string>> order;
  for (const auto& [id, one] : stats) order.emplace_back(-one.BattlesWon, -InvasionsOf(one), id);
  std::ranges::sort(order);
  order.resize(std::min(order.size(), maximum));
  SortedMap<int32_t, std::string> ranking;
  for (const auto& [battles, invasions, id] : order) ranking[int32_t(ranking.size()) + 1] = id;
  return ranking;
}

static SortedMap<std::string, TAllianceStatsEntry> StatsOfAlliances(const War& war) {
  SortedMap<std::string, TAllianceStatsEntry> all;
  for (const std::string& id : war.Alliances) all[id].AllianceId = id;
  for (const TWarCurrentInvasion& invasion : war.Invasions) {
    const WarScore a(invasion.ScoreA), b(invasion.ScoreB);
    for (const auto& [id, score, isAhead] : {std::tuple(invasion.AllianceA, *invasion.ScoreA, a.IsAheadOf(b)),
                                             std::tuple(invasion.AllianceB, *invasion.ScoreB, b.IsAheadOf(a))}) {
      TAllianceStatsEntry& stats = all[id];
      stats.BattlesWon = stats.BattlesWon + score.Wins;
      stats.TotalAttempts = stats.TotalAttempts + score.TotalAttempts;
      stats.SuccessfulDefenses = stats.SuccessfulDefenses + score.SuccessfulDefenses;
      stats.InvasionsWon = stats.InvasionsWon + int32_t(isAhead);
    }
  }
  return all;
}

static void GetScore(const TGetAllianceWarOverallScoreRequest& request, TGetAllianceWarOverallScoreResponse& response,
                     ServerCall& call) {
  const War& war = OwnWar(call);
  for (const TWarCurrentInvasion& invasion : war.Invasions) {
    response.InvasionsResults[invasion.Invasion].push_back(invasion);
  }
  response.AllianceStats = StatsOfAlliances(war);
  for (auto& [id, player] : call.World.Players) {
    const std::string& alliance = player.Of<Membership>().AllianceId;
    if (!TakesPart(war, alliance)) continue;
    const TWarPlayerState& state = player.Of<Warrior>().State;
    TPlayerStatsEntry& stats = response.PlayerStats[id];
    stats.PlayerId = id;
    stats.PlayerName = player.Name;
    stats.PlayerLevel = player.Level;
    stats.AllianceId = alliance;
    stats.BattlesWon = state.IndividualScore->Wins;
    stats.TotalAttempts = state.IndividualScore->TotalAttempts;
    stats.SuccessfulDefenses = state.IndividualScore->SuccessfulDefenses;
    stats.NodesDefended = state.AssignedNodes;
    stats.CoinsDonated = state.CoinsDonated;
  }
  response.AllianceRanking = Rank(response.AllianceStats, war.Alliances.size());
  response.PlayerRanking = Rank(response.PlayerStats, size_t(std::max<int32_t>(0, request.MaxPlayers)));
}
static const Endpoint _score("/alliancewar/overallScore", &GetScore);

// ---- Rewards

// Returns the reward that each member gets for the alliance's rank.
static std::string RewardOf(const War& war, const std::string& allianceId) {
  for (const auto& [rank, id] : Rank(StatsOfAlliances(war), war.Alliances.size())) {
    if (id != allianceId) continue;
    for (const TRankedReward& reward : war.Offered.AllianceWarConfig->AllianceRankPlayerReward) {
      if (reward.MinRank <= rank && rank <= reward.MaxRank) return reward.RewardHashIdentifier;
    }
  }
  return "";
}

static void Claim(TAllianceWarClaimResponse& response, ServerCall& call) {
  const War& war = OwnWar(call);
  auto& isClaimed = call.Player().Of<Warrior>().IsClaimed;
  if (war.Phase != EAllianceWarsPhase::Celebration || std::exchange(isClaimed, true)) {
    ServerCall::Refuse(ERROR_ALLIANCE_WAR_CLAIM_TIMEOUT);
  }
  response.ItemDrops = GiveReward(call, RewardOf(war, OwnAllianceId(call)));
  // Adds the rewards of the milestones that the player has reached.
  for (const auto& milestone : war.Offered.AllianceWarConfig->Milestones) {
    if (call.Player().Of<Warrior>().State.CoinsCollected < milestone.MilestoneScore) continue;
    for (TItemDrop& drop : GiveReward(call, milestone.MilestoneReward)) response.ItemDrops.push_back(std::move(drop));
  }
}
static const Endpoint _claim("/alliancewar/claim", &Claim);

// ---- The log

// Returns whether an alliance sees the log entry: actions of its own members, and the results of attacks on its own
// map. The game assigns all attacks to the current invasion, so earlier ones are left out.
static bool Sees(const War& war, const std::string& own, const TWarLog& entry) {
  const bool isOwnMap = entry.AllianceId == own;
  const bool isAttack = entry.LogType == AttackStarted || entry.LogType == AttackFinished || entry.LogType == Exhausted;
  if (!isAttack) return isOwnMap;
  if (entry.Invasion != int32_t(war.Phase)) return false;
  return isOwnMap ? entry.LogType != AttackStarted : entry.AllianceId == EnemyOf(war, own);
}

static void GetLog(const TAllianceWarLogRequest& request, TAllianceWarLogResponse& response, ServerCall& call) {
  static constexpr size_t page = 20;
  const War& war = OwnWar(call);
  const std::string own = OwnAllianceId(call);
  for (const TWarLog& entry : war.Log) {
    if (response.WarLogs.size() == page) break;
    if (entry.Date < request.OlderThan && Sees(war, own, entry)) response.WarLogs.push_back(entry);
  }
  for (int32_t type = 0; request.SendActions && type <= 10; ++type) {
    TAllianceWarAction& action = response.Actions.emplace_back();
    action.ActionType = type;
    action.LocalizationMap["TITLE"] = "war_log_" + std::to_string(type);
  }
}
static const Endpoint _log("/alliancewar/log", &GetLog);

}  // namespace Quib::Samples
