// Idle missions: characters are assigned to slots and collect rewards into a vault over time. Times and durations are
// in milliseconds. Slots and reward tiers are numbered from 1. Drops are counted by the reward's item group, or by its
// item if it has no group.
namespace * quib.protocol.missions

include "item_common.thrift"
include "item_drops.thrift"
include "item_references.thrift"

struct TMissionRewardItem {
  1: optional string itemId
  2: optional string itemGroupId
  3: optional i32 min
  4: optional i32 max
}

struct TMissionsPossibleRewards {
  1: optional list<TMissionRewardItem> possibleRewards
}

struct TIdleMissionConfig {
  1: optional string eventId
  2: optional i64 eventStartTimestamp
  3: optional i64 eventDuration
  4: optional map<i32, i32> idleSlotsUnlockCurve  // slot to the player level that unlocks it
  5: optional map<i32, i64> tierLevelCurve  // tier to its threshold of collection power
  // By the number of the claim; the last price applies to all further ones.
  6: optional item_references.TQuantifiedGameItemReferenceCurve quickClaimCostCurve
  7: optional i64 quickClaimTimeWindow  // the playing time that a quick claim replaces
  8: optional map<i32, map<i32, TMissionsPossibleRewards>> possibleRewards  // by tier and slot
  9: optional map<i32, map<string, i32>> eventMinimumDropsPerReward  // only key 1 is used, for every slot
  10: optional map<string, item_drops.TItemGroup> rewardsItemGroups
  11: optional map<item_common.TEItemRarityQualifier, i32> characterRarityMultipliers  // for character pieces
  12: optional i64 eventResetTime  // below 1: never resets
  13: optional string fallbackItemId
}

struct TIdleMissionPlayerSlot {
  1: optional map<string, i32> eventActualDropsPerReward
  2: optional map<string, i32> grantedRewards
  3: optional string assignedToon  // absent: an empty slot
  4: optional i64 lostTime  // time in which the slot collected nothing
  5: optional i64 lastAssignedTimestamp
}

struct TIdleMissionPlayerState {
  1: optional string eventKey  // identifies the player's run of the event in every request
  2: optional i64 lastInteractionTimestamp  // the vault fills from here
  3: optional i64 highestCollectionPower
  4: optional i32 quickClaimCount
  5: optional map<i32, TIdleMissionPlayerSlot> eventSlotRewards  // by slot
  6: optional i64 seed  // draws the rewards of the next claim
  7: optional i64 timeVault  // longest time that a slot collects without a claim
}
