// Arena tournaments on offer, their standings and the claim of their rewards.
namespace * quib.protocol.arena_leaderboards

include "arena_battles.thrift"
include "arena_config.thrift"
include "item_drops.thrift"
include "live_ops_events.thrift"

struct TPlayerCompetitorInfo {
  1: optional string playerId
  2: optional string playerName
  3: optional string playerTitle  // id; empty: none
  4: optional i32 playerLevel
  5: optional i64 playerScore  // absent before the first battle; from then on sent even if it is 0
  6: optional string alliancePalette
  7: optional string allianceSource
  8: optional i32 finishedBattles
  9: optional string allianceId
}

struct TTournamentPlayerInfo {
  1: optional TPlayerCompetitorInfo competitorInfo
  2: optional list<arena_battles.TCharacterInfo> defenders
}

// The scores of one pool. The client calculates the ranks.
struct TArenaLeaderboard {
  1: optional string tournamentId
  2: optional i32 version  // the client ignores a version lower than the one it has
  3: optional list<TTournamentPlayerInfo> competitorsInfo
  4: optional list<arena_battles.TArenaBattle> arenaFinishedBattles
}

struct TGetArenaLeaderboardRequest {
  1: optional list<string> eventIds
}

struct TGetArenaLeaderboardResponse {
  1: optional list<TArenaLeaderboard> arenaLeaderboards
}

struct TEvaluateArenaTournamentRequest {
  1: optional bool sendConfig
}

// An available tournament and the player's state in it.
struct ArenaEvaluateResult {
  1: optional string eventId
  2: optional bool claimed
  3: optional live_ops_events.TELiveOpsEventState state
  4: optional arena_config.TArenaTournamentLiveOpsEvent arenaEvent  // set if the configuration was requested
  5: optional i32 remainingFreeSubscriptions
  6: optional list<string> achievedMilestones
}

struct TEvaluateArenaTournamentResponse {
  1: optional list<ArenaEvaluateResult> arenaEventResults  // a tournament missing in this list no longer exists
}

struct TClaimArenaTournamentRewardRequest {
  1: optional string eventId
}

struct TClaimArenaTournamentRewardResponse {
  1: optional list<item_drops.TItemDrop> itemDrops
  2: optional TArenaLeaderboard finalLeaderboard
  3: optional i32 maskCount  // the player's total after the claim
}
