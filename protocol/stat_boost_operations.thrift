// Buying stat boosts and returning them. The player's levels are indexed by group, then by category; a missing one is
// 0.
namespace * quib.protocol.stat_boost_operations

include "item_drops.thrift"
include "stat_boosts.thrift"

struct TStatBoostGetRequest {
  1: optional bool retrieveConfigs
}

struct TStatBoostGetResponse {
  1: optional map<string, map<string, i16>> playerInfo
  2: optional stat_boosts.TStatBoostConfig config
  3: optional map<string, i32> refundCounterByTab
  4: optional i64 nextRefundCounterReset  // server time in milliseconds; 0: never
}

struct TStatBoostUpgradeRequest {
  1: optional string groupId
  2: optional string categoryId
  3: optional i16 levelFrom
  4: optional i16 levelTo  // may be several levels up
}

struct TStatBoostUpgradeResponse {
}

struct TStatBoostRefundRequest {
  1: optional string tabId
}

struct TStatBoostRefundResponse {
  1: optional list<item_drops.TItemDrop> refundedItems
  2: optional map<string, map<string, i16>> updatedPlayerInfo
}

struct TStatBoostUpgrade {
  1: optional string groupId
  2: optional string categoryId
  3: optional i16 toLevel
}

// Sets all levels of a player. For developers.
struct TSetStatBoostPlayerInfo {
  1: optional map<string, map<string, i16>> playerInfo
}
