// The ranking of the alliances and players of a war group, and the results of each invasion.
namespace * quib.protocol.war_scores

include "war_state.thrift"

struct TGetAllianceWarOverallScoreRequest {
  1: optional string eventId
  2: optional string warGroupId
  3: optional i32 maxPlayers  // in playerRanking
}

struct TAllianceStatsEntry {
  1: optional string allianceId
  2: optional i32 invasionsWon
  3: optional i32 battlesWon
  4: optional i32 starsWon
  5: optional i32 totalAttempts
  6: optional i32 successfulDefenses
}

struct TPlayerStatsEntry {
  1: optional string playerId
  2: optional string playerName
  3: optional i32 playerLevel
  4: optional string allianceId
  5: optional i32 battlesWon  // as attacker
  6: optional i32 starsWon
  7: optional i32 nodesDefended
  8: optional i32 coinsDonated
  9: optional i32 totalAttempts
  10: optional i32 successfulDefenses
}

struct TGetAllianceWarOverallScoreResponse {
  1: optional map<string, TAllianceStatsEntry> allianceStats  // by alliance id
  2: optional map<string, TPlayerStatsEntry> playerStats  // by player id
  3: optional map<i32, string> allianceRanking  // rank, from 1 → alliance id
  4: optional map<i32, string> playerRanking  // rank, from 1 → player id
  5: optional map<i32, list<war_state.TWarCurrentInvasion>> invasionsResults  // by invasion, from 1
}
