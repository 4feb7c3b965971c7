// Live-ops events, which the server opens to all players for some time: quests, campaigns, towers,
// leaderboards. The state of a single player in them is sent separately.
// All events share these fields, with dates and durations in milliseconds:
//   priority       the lowest value comes first
//   merchandising  elements by type; of two offers, the first one is used
//   claimDate      end of the playing time; rewards can be claimed until the endDate
//   previewDelta   time from the startDate to the preview, which lasts until the startDate
//   duration       of one player's run; -1: until the endDate
// A missing claimDate or duration counts as 0, which can end an event as soon as it begins.
namespace * quib.protocol.live_ops_events

include "assets.thrift"
include "battle_pass.thrift"
include "merchandising.thrift"
include "tower_catalogue.thrift"

enum TELiveOpsEventState {
  CREATED = 0,
  PREVIEW = 1,
  STARTED = 2,
  CLAIM = 3,
  ENDED = 4,
}

struct TRuleBasedInfo {
  1: optional string bannerRelativePath
  2: optional bool showSecondaryLink
}

// Quests that are available for some time under a common header; on a battle pass tab, a season of the battle pass.
struct TQuestLiveOpsEvent {
  1: optional string id
  2: optional string name
  3: optional i32 priority
  4: optional map<string, merchandising.TMerchandisingElement> merchandising (order = "received")
  5: optional i64 startDate
  6: optional i64 claimDate
  7: optional i64 endDate  // required: without it, the quests are never shown
  8: optional i64 previewDelta
  9: optional list<string> relatedQuests  // the bonus quest included
  10: optional i64 duration
  11: optional string eventGroupHeaderLocKey
  12: optional string headerQuestEventLocKey
  13: optional map<assets.TEAssetType, string> assetsMap
  14: optional string iconUrl
  15: optional string backgroundColor  // HTML colour
  16: optional string eventQuestTabId
  17: optional battle_pass.TBattlePassInfo battlePassInfo
  18: optional TRuleBasedInfo ruleBasedInfo
}

struct TCampaignLiveOpsEvent {
  1: optional string id
  2: optional string name
  3: optional i32 priority
  4: optional map<string, merchandising.TMerchandisingElement> merchandising (order = "received")
  5: optional i64 startDate
  6: optional i64 claimDate
  7: optional i64 endDate
  8: optional i64 previewDelta
  9: optional string campaignId
  10: optional i64 duration
  11: optional string bannerBackground  // id of an asset
}

struct TListCampaignLiveOpsEventResponse {
  1: optional list<TCampaignLiveOpsEvent> campaignLiveOpsEventList
}

struct TEnduranceTowerLiveOpsEvent {
  1: optional string id
  2: optional string name
  3: optional i32 priority
  4: optional map<string, merchandising.TMerchandisingElement> merchandising (order = "received")
  5: optional i64 startDate
  6: optional i64 claimDate
  7: optional i64 endDate
  8: optional i64 previewDelta
  9: optional string enduranceTowerId
  10: optional i64 duration
  12: optional tower_catalogue.TEnduranceTowerRules enduranceTowerRules
}

struct TLeaderboardLiveOpsEvent {
  1: optional string id
  2: optional string name
  3: optional i32 priority
  4: optional i64 startDate
  5: optional i64 claimDate
  6: optional i64 endDate
  7: optional i64 previewDelta
  8: optional i64 duration
  9: optional string assetObject
  10: optional string scoreIcon
}
