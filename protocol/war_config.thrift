// The first information that members get about an alliance war: whether they may take part, when it takes place, its
// map and its rewards. Dates are server time and durations are time spans, all in milliseconds.
namespace * quib.protocol.war_config

include "arena_config.thrift"
include "arena_scoring.thrift"
include "assets.thrift"
include "event_leaderboard_config.thrift"
include "merchandising.thrift"
include "war_maps.thrift"

enum EEligibilityStatus {
  ELIGIBLE = 0,
  LEVEL_TOO_LOW = 1,
  LEVEL_TOO_HIGH = 2,
  INACTIVITY = 3,
}

struct TEvaluateAllianceWarRequest {
  1: optional bool sendConfig
  2: optional bool initializingGame  // only the first time after the game starts
}

// The map for alliances of a certain size.
struct WarMapPreview {
  1: optional string mapId
  2: optional i32 minEligiblePlayers
  3: optional i32 maxEligiblePlayers
  4: optional list<arena_config.TRankedReward> allianceRankRewards  // for each member
  5: optional map<string, string> localizationKeys  // "TITLE"
  6: optional map<assets.TEAssetType, string> assetMap
}

// Phases: -5 matchmaking, -4 out of war, -3 undefined, -2 enlistment, -1 enlisted, 0 preparation,
// 1 the wait for the first invasion, 2 to 4 the invasions, 5 celebration, 6 idle.
struct AllianceWarConfig {
  1: optional string warCoin
  2: optional i64 enlistmentDuration
  3: optional i64 preparationDuration
  4: optional i64 invasionDuration  // duration of each of the three invasions
  5: optional i64 claimDuration
  6: optional i32 currentPhase
  7: optional i64 currentPhaseStartTime
  8: optional list<arena_config.TRankedReward> individualRewards
  9: optional list<arena_config.TRankedReward> allianceRankPlayerReward  // for each member, by the alliance's rank
  10: optional list<arena_scoring.TScoringRule> ssetcoringRules
  11: optional map<string, string> localizationKeyMap
  12: optional war_maps.TWarMap warMap
  13: optional list<event_leaderboard_config.TAllianceWarsMilestone> milestones  // of the player's own score
  14: optional i64 endDate
  15: optional bool exhaustDefenders  // a player who has defended can't attack
  16: optional string energyId
  17: optional list<WarMapPreview> warMapPreviews  // smallest alliances first
}

struct AllianceWarEvaluationResult {
  1: optional string eventId
  2: optional i64 startDate
  3: optional i32 minimumAptPlayers
  4: optional list<string> aptPlayersInAlliance
  5: optional map<string, merchandising.TMerchandisingElement> merchandising (order = "received")
  6: optional AllianceWarConfig allianceWarConfig
  7: optional map<string, EEligibilityStatus> playerElegibility  // by player; missing players are eligible
  8: optional bool isAllianceEnlisted
}

struct TEvaluateAllianceWarResponse {
  1: optional list<AllianceWarEvaluationResult> evaluationResult  // only the first one is used; empty: no war
}
