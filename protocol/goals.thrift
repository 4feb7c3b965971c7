// Goals and achievements of the player.
namespace * quib.protocol.goals

include "item_drops.thrift"

enum TEGoalState {
  UNAVAILABLE = 0,
  AVAILABLE = 1,
  CLAIMABLE = 2,
  CLAIMED = 3,
}

struct TPlayerGoal {
  1: optional string id
  2: optional string titleText
  3: optional string descriptionText
  4: optional string amazonAchievementId
  5: optional string appleAchievementId
  6: optional string googleAchievementId
  7: optional TEGoalState state
  8: optional string optionalButtonLink
  9: optional i64 progressCurrent
  10: optional i64 progressRequired
  11: optional list<item_drops.TItemDrop> rewards
  12: optional i64 nextResetTimestamp
  13: optional i64 lastProgressChangeTimestamp
  14: optional bool isDailyBonusGoal
}

struct TListPlayerGoalResponse {
  1: optional list<TPlayerGoal> playerGoalList
}

struct TClaimGoalRequest {
  1: optional string goalId
}

struct TClaimGoalResponse {
  1: optional list<string> modifiedPlayerModelIds
  2: optional list<item_drops.TItemDrop> itemDrops
}
