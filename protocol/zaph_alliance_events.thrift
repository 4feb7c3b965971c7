// The Zaph events for alliances. Dates and durations are in milliseconds.
namespace * quib.protocol.zaph_alliance_events

include "assets.thrift"
include "battle_achievements.thrift"
include "live_ops_events.thrift"
include "merchandising.thrift"

struct TZaphAllianceEvent {
  1: optional string id
  2: optional string name
  3: optional i32 priority  // lower first
  4: optional map<string, merchandising.TMerchandisingElement> merchandising (order = "received")  // by kind of element
  5: optional i64 startDate
  6: optional i64 claimDate
  7: optional i64 endDate  // below 1 with a duration of 0: no end
  8: optional i64 previewDelta  // the preview begins at startDate + this + the coming-soon duration
  9: optional i64 comingSoonSubStateDuration
  10: optional i64 duration
  // By role: "TITLE", "DESCRIPTION", and both with the prefix "COMING_SOON_" or "PREVIEW_".
  11: optional map<string, string> localizationKeyMap
  12: optional map<assets.TEAssetType, string> assetMap
  13: optional live_ops_events.TELiveOpsEventState state
  14: optional bool isComingSoon
  15: optional bool allowGadgets
  16: optional string homeIconCharacter  // the boss; empty: no boss battle
  17: optional string gameEnergyId
  18: optional string relatedLeaderboardEvent  // instance id of an event leaderboard; empty: none
  19: optional list<battle_achievements.TBattleAchievement> battleAchievements
  20: optional string scorePointsIconPath  // address of an image
  21: optional map<string, string> stages  // difficulty, as the achievements' rewards name it, to stage id
}

struct TGetZaphAllianceEventsRequest {
}

struct TGetZaphAllianceEventsResponse {
  1: optional list<TZaphAllianceEvent> zaphAllianceEvents
}
