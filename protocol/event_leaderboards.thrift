// Event leaderboards: pages of competitors, bound scores and the claim.
// Positions and leagues count from 0, tiers from 1. A competitor with a score of 0 is unranked.
namespace * quib.protocol.event_leaderboards

include "item_drops.thrift"
include "player_alliances.thrift"

// The main data of an alliance. Sent alone, it changes the alliance's settings.
struct TAllianceInfo {
  1: optional string id
  2: optional string name
  3: optional string palette
  4: optional string source
  5: optional string description
  6: optional player_alliances.TEAlliancePolicy policy
  7: optional i32 minimumEntryLevel
  8: optional i32 requiredTrophies
  9: optional string label
}

struct TLeaderboardEventPlayerInformation {
  1: optional string playerId
  2: optional string playerName
  3: optional i32 playerLevel
  4: optional i32 score
  5: optional i32 league
  6: optional i32 tier
  7: optional i32 position
  8: optional bool claimed
  9: optional string playerTitle  // id; empty: none
  10: optional TAllianceInfo allianceInfo
}

struct TLeaderboardEventAllianceInformation {
  1: optional TAllianceInfo allianceInfo
  2: optional i32 score
  3: optional i32 league
  4: optional i32 tier
  5: optional i32 position
  6: optional bool claimed
}

// Either a player or an alliance.
struct TLeaderboardEventCompetitorInformation {
  1: optional TLeaderboardEventPlayerInformation playerInformation
  2: optional TLeaderboardEventAllianceInformation allianceInformation
}

struct TGetLeaderboardViewRequest {
  1: optional string leaderboardInstanceId
  2: optional i32 league
  3: optional i32 startPoint  // position of the first entry
  4: optional i32 size
}

struct TGetLeaderboardViewResponse {
  1: optional list<TLeaderboardEventCompetitorInformation> leaderboardView
  2: optional TLeaderboardEventCompetitorInformation competitorInformation  // the player's own entry
}

// Requests the members of an alliance with their contributions.
struct TGetAllianceInternalLeaderboardViewRequest {
  1: optional string leaderboardInstanceId
  2: optional string allianceId
  3: optional i32 startPoint
  4: optional i32 size
}

struct TGetRangeBoundScoresRequest {
  1: optional string instanceId
  2: optional i32 league
}

struct TTierMinScore {
  1: optional list<i32> scores  // lowest score in each reward range of the tier
}

struct TLeagueMinScore {
  1: optional list<TTierMinScore> tiers
}

struct TGetRangeBoundScoresResponse {
  1: optional list<TLeagueMinScore> leagues
}

struct TClaimLeaderboardRewardRequest {
  1: optional string leaderboardInstanceId
}

struct TClaimLeaderboardRewardResponse {
  1: optional list<item_drops.TItemDrop> itemDropList
  2: optional i64 eventClaimedEndTimestamp  // in milliseconds; the event remains in the list until then
}
