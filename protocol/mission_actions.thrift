// Actions on which characters can be sent: those of the catalogue and those of the player.
namespace * quib.protocol.mission_actions

include "assets.thrift"

enum TEActionType {
  SHORT = 0,
  MEDIUM = 1,
  LONG = 2,
}

struct TAction {
  1: optional string id
  2: optional string name
  3: optional i16 maximumInstances
  4: optional i16 requiredPlayerLevel
  5: optional list<string> workerIdList
  6: optional map<assets.TEAssetType, string> assetsMap
  7: optional string rewardId
  8: optional string overriddenActionId
  9: optional i64 duration
  10: optional TEActionType type
  11: optional i32 houseMinimumLevel
  12: optional i32 houseMaximumLevel
  13: optional i32 actionAllocationPointsCost
  14: optional map<string, string> localizationKeysMap
  15: optional string hashReference
}

struct TListActionResponse {
  1: optional list<TAction> actionList
}

struct TPlayerAction {
  1: optional string id
  2: optional string itemId  // of the action
  3: optional i32 quantity
  4: optional string clientData
  5: optional i64 startMillis
  6: optional i64 completeMillis
  7: optional string playerCharacterId
  8: optional i32 actionPointsAllocated
  9: optional i32 currentSpeedUpsInPeriod
  10: optional i64 nextReset
}

struct TListPlayerActionResponse {
  1: optional list<TPlayerAction> playerActionList
}

struct TListDrawnActionsRequest {
  1: optional string playerCharacterId
}

struct TListDrawnActionsResponse {
  1: optional list<TAction> actionList
}
