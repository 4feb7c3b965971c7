// The periodic rewards of the player and when each was last granted.
namespace * quib.protocol.scheduled_rewards

include "periodic_rewards.thrift"

// The game requests each type when it is due, and at its start if the player doesn't have it yet. The response's
// envelope must contain the record, too: otherwise the game doesn't ask again until its next start.
struct TScheduledPeriodicReward {
  1: optional string id
  2: optional string itemId  // of the periodic reward type
  3: optional i32 quantity
  4: optional string clientData
  5: optional periodic_rewards.TPeriodicReward customPeriodicReward  // replaces that of the type
  6: optional i64 lastUpdate  // last grant, milliseconds
}

struct TListScheduledPeriodicRewardResponse {
  1: optional list<TScheduledPeriodicReward> scheduledPeriodicRewardList
}

struct TExecuteScheduledPeriodicRewardRequest {
  1: optional string periodicRewardTypeId
}
