// Curves with a number for each level, and optionally a reward for reaching it.
namespace * quib.protocol.level_curves

include "assets.thrift"

struct TLevelCurveEntry {
  1: optional i32 value
}

struct TLevelCurve {
  1: optional string id
  2: optional string name
  3: optional i16 maximumInstances
  4: optional i16 requiredPlayerLevel
  5: optional map<i16, TLevelCurveEntry> levelCurveEntries  // by level
  6: optional map<assets.TEAssetType, string> assetsMap
  7: optional i16 maxLevel
}

struct TListLevelCurveResponse {
  1: optional list<TLevelCurve> levelCurveList
}

struct TRewardedLevelCurveEntry {
  1: optional i32 value  // experience from this level to the next
  2: optional string rewardReference
}

// An experience table. That of the account is named "level_curve_player".
struct TRewardedLevelCurve {
  1: optional string id
  2: optional string name
  3: optional i16 maximumInstances
  4: optional i16 requiredPlayerLevel
  5: optional map<i16, TRewardedLevelCurveEntry> rewardedLevelCurveEntries  // by level
  6: optional map<assets.TEAssetType, string> assetsMap
  7: optional i16 maxLevel  // 0 or less: the highest level that has an entry
}

struct TListRewardedLevelCurveResponse {
  1: optional list<TRewardedLevelCurve> rewardedLevelCurveList
}
