// Finding alliances, comparing them, and the crate that an alliance earns together.
namespace * quib.protocol.alliance_search

include "item_drops.thrift"
include "player_alliances.thrift"

struct TSearchAllianceRequest {
  2: optional string query
}

struct TSearchAlliance {
  1: optional string id  // the allianceId of TPlayerAlliance
  2: optional string name
  3: optional string description
  4: optional player_alliances.TEAlliancePolicy policy
  5: optional i32 minimumEntryLevel
  6: optional i32 numberOfPlayers
  7: optional string palette  // of the flag
  8: optional string source  // of the flag
  9: optional i32 playerTrophiesSum
  10: optional i32 requiredTrophies  // to join
  11: optional bool hasPendingRequest  // true if the searching player has requested to join
  12: optional i64 rank
  13: optional set<string> bannedPlayers
}

// The response to a search and to a request for recommendations.
struct TListSearchAlliancesResponse {
  1: optional list<TSearchAlliance> searchedAllianceList
  2: optional i32 maxRecommendedResultsPerPage
}

struct TGetLeaderboardRequest {
  1: optional bool isGlobal  // false: the local leaderboard
}

struct TAllianceLeaderboardEntry {
  1: optional string identifier
  2: optional string label  // the alliance's tag
  3: optional string name
  4: optional i32 memberCount
  5: optional i64 trophyCount
  6: optional string palette  // of the flag
  7: optional string source  // of the flag
}

struct TGetLeaderboardResponse {
  1: optional bool isGlobal
  2: optional list<TAllianceLeaderboardEntry> entries  // from rank 1
  3: optional TAllianceLeaderboardEntry playerAlliance
  4: optional i64 playerAllianceRank
  5: optional i32 timezone
}

struct TClaimAllianceCrateRequest {
  1: optional string playerAllianceCrateEventId
}

struct TClaimAllianceCrateResponse {
  1: optional list<item_drops.TItemDrop> itemDrops
}
