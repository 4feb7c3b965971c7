// The Zaph events that the player fights alone: events, stages and stars.
// Dates and durations are milliseconds.
namespace * quib.protocol.zaph_events

include "assets.thrift"
include "live_ops_events.thrift"
include "merchandising.thrift"
include "zaph_stages.thrift"

struct TZaphBattleEvent {
  1: optional string id
  2: optional string name
  3: optional i32 priority
  4: optional map<string, merchandising.TMerchandisingElement> merchandising (order = "received")  // by kind of element
  5: optional list<string> stageList  // ids
  6: optional string description
  7: optional i64 startDate
  8: optional i64 claimDate
  9: optional i64 endDate  // below 1 with a duration of 0: no end
  10: optional i64 previewDelta  // the preview begins at startDate + this + the coming-soon duration
  11: optional i64 comingSoonSubStateDuration
  12: optional i64 duration
  // By role: "TITLE", "DESCRIPTION", and both with the prefix "COMING_SOON_" or "PREVIEW_".
  13: optional map<string, string> localizationKeyMap
  14: optional map<assets.TEAssetType, string> assetMap
  15: optional live_ops_events.TELiveOpsEventState state
  16: optional bool isComingSoon
  17: optional string totemImage
  18: optional string bossId  // character id
  19: optional bool allowGadgets
}

struct TGetZaphBattleEventsResponse {
  1: optional list<TZaphBattleEvent> events
}

struct TZaphBattleCard {
  1: optional string cardTitle
  2: optional string cardDescription
  3: optional string ribbonColor
  4: optional assets.TAsset cardAsset
}

// The highest number of stars earned, in the current iteration and overall.
struct TZaphStageStatus {
  1: optional i32 maxStarsInCurrentIteration
  2: optional i32 maxStartsInEveryIteration
}

struct TListZaphStagesForEventRequest {
  1: optional list<string> eventIds
}

struct TListZaphStagesForEventResponse {
  1: optional map<string, list<zaph_stages.TZaphStage>> zaphStagesPerEventMap  // by event id
  2: optional map<string, map<string, TZaphStageStatus>> zaphStagesStatusMap  // by event id and stage id
}

struct TGetZaphStageStatusRequest {
  1: optional list<string> eventIds
}

struct TGetZaphStageStatusResponse {
  1: optional map<string, map<string, TZaphStageStatus>> zaphStagesStatusMap  // by event id and stage id
}
