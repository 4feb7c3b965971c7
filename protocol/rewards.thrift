// Rewards: bundles of items that are given together.
namespace * quib.protocol.rewards

include "assets.thrift"

struct TRewardDrop {
  1: optional string itemId  // any type of item
  2: optional i32 minAmount
  3: optional i32 maxAmount
  4: optional bool isSpecial  // highlighted
  5: optional bool ignoreQuantityCap  // may exceed the maximum that a player can own
}

struct TReward {
  1: optional string id
  2: optional string name
  3: optional i16 maximumInstances
  4: optional i16 requiredPlayerLevel
  5: optional list<TRewardDrop> guaranteedItems
  6: optional list<TRewardDrop> possibleItems
  7: optional map<assets.TEAssetType, string> assetsMap
  8: optional map<string, i32> leaderboardScorePrizes
}

struct TListRewardResponse {
  1: optional list<TReward> rewardList
}
