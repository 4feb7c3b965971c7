// Rewards granted again and again, such as the refill of an energy.
namespace * quib.protocol.periodic_rewards

include "assets.thrift"

struct TPeriodicReward {
  1: optional i32 firstAmount
  2: optional i32 amount
  3: optional i64 period  // milliseconds
  4: optional i32 cap  // a player who owns this many gets no more
  5: optional string itemId
}

struct TPeriodicRewardType {
  1: optional string id
  2: optional string name
  3: optional i16 maximumInstances
  4: optional i16 requiredPlayerLevel
  5: optional TPeriodicReward periodicReward
  6: optional map<assets.TEAssetType, string> assetsMap
}

struct TListPeriodicRewardTypeResponse {
  1: optional list<TPeriodicRewardType> periodicRewardTypeList
}
