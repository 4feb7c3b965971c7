// Live-ops events around alliances and crates.
// The fields that all events share are explained with the other live-ops events.
namespace * quib.protocol.live_ops_alliance

include "assets.thrift"
include "item_drops.thrift"
include "merchandising.thrift"

struct TAllianceCheckInMilestone {
  1: optional i32 milestone  // number of check-ins in one day
  2: optional list<item_drops.TItemDrop> reward  // for every member
}

// Members check in every day; the more do, the better for all.
struct TAllianceCheckInLiveOpsEvent {
  1: optional string id
  2: optional string name
  3: optional i32 priority
  4: optional i64 startDate
  5: optional i64 endDate  // 0 or less: start + duration
  7: optional list<TAllianceCheckInMilestone> milestones  // ascending
  8: optional i32 ribbonColor  // 0xRRGGBB
  9: optional i64 duration
  10: optional i64 previewDelta
  11: optional map<assets.TEAssetType, string> assetsMap
  12: optional map<string, string> localizationKeysMap  // by role: "TITLE", "DESCRIPTION"
}

// The members of an alliance collect points together; each threshold gives a better crate.
struct TAllianceCrateLiveOpsEvent {
  1: optional string id
  2: optional string name
  3: optional i32 priority
  4: optional map<string, merchandising.TMerchandisingElement> merchandising (order = "received")
  5: optional map<i32, string> rewardCrateReferences  // score to the crate's id
  6: optional string description
  7: optional i64 startDate
  8: optional i64 claimDate
  9: optional i64 endDate
  10: optional i64 previewDelta
}

struct TListAllianceCrateLiveOpsEventResponse {
  1: optional list<TAllianceCrateLiveOpsEvent> allianceCrateLiveOpsEventList
}

struct TCrateInjectionLiveOpsEvent {
  1: optional string id
  2: optional string name
  3: optional i32 priority
  4: optional map<string, merchandising.TMerchandisingElement> merchandising (order = "received")
  5: optional i64 startDate
  6: optional i64 claimDate
  7: optional i64 endDate
  8: optional i64 duration
  9: optional i64 previewDelta
}

struct TListCrateInjectionLiveOpsEventResponse {
  1: optional list<TCrateInjectionLiveOpsEvent> crateInjectionLiveOpsEventList
}
