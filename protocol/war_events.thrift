// An alliance war as it is planned. Dates are server time and durations spans, all in milliseconds.
namespace * quib.protocol.war_events

include "arena_config.thrift"
include "arena_scoring.thrift"
include "assets.thrift"
include "event_leaderboard_config.thrift"
include "live_ops_events.thrift"
include "merchandising.thrift"

struct TAllianceWarLiveOpsEvent {
  1: optional string id
  2: optional string name
  3: optional i32 priority
  4: optional live_ops_events.TELiveOpsEventState state
  5: optional map<string, merchandising.TMerchandisingElement> merchandising (order = "received")
  6: optional map<string, string> localizationKeyMap
  7: optional map<assets.TEAssetType, string> assetMap
  8: optional i64 startDate  // -1 in any date: not set
  9: optional i64 claimDate
  10: optional i64 endDate
  11: optional i64 previewDelta  // added to startDate; -1: no preview
  12: optional i64 duration  // -1: until endDate
  13: optional string currencyId  // the war coin
  14: optional i64 enlistmentDuration
  15: optional i64 preparationDuration
  16: optional i64 invasionDuration  // duration of each of the three invasions
  17: optional i32 minAptPlayers
  18: optional map<i32, string> warMaps
  19: optional list<arena_config.TRankedReward> allianceRankPlayerReward  // for each member, by the alliance's rank
  20: optional list<arena_scoring.TScoringRule> scoringRules
  21: optional i64 allianceRankPlayerRewardTimeout
  22: optional string warEnergy
  23: optional list<event_leaderboard_config.TAllianceWarsMilestone> milestones
  24: optional bool exhaustDefenders  // a player who has defended can't attack
}
