// A player's actions in an endurance tower: reading its state, fighting, reviving characters, claiming the stash.
namespace * quib.protocol.tower_operations

include "item_drops.thrift"
include "live_ops_events.thrift"
include "tower_catalogue.thrift"
include "tower_state.thrift"

struct TEvaluateEnduranceTowerRequest {
  1: optional bool sendConfig
}

struct TEvaluateEnduranceTowerResponse {
  1: optional list<tower_state.TPlayerEnduranceTowerEvent> activeEvents
  2: optional list<live_ops_events.TEnduranceTowerLiveOpsEvent> eventConfigs  // from here on only with sendConfig
  3: optional list<tower_catalogue.TEnduranceTower> enduranceTowers
  4: optional list<tower_state.TOfferCardsFloors> offerCardsByFloorId
}

struct TGetEnduranceTowerStateRequest {
  1: optional string eventId
}

struct TGetEnduranceTowerStateResponse {
  1: optional tower_state.TEnduranceTowerState enduranceTowerStates
  2: optional bool newTowerState  // the player has just entered the tower
}

struct TEnduranceTowerStartBattleRequest {
  1: optional string eventId
  2: optional string stageId
  3: optional list<string> attackers  // characters in slot order without empty slots, including lent ones
}

struct TEnduranceTowerFinishBattleResponse {
  1: optional list<item_drops.TItemDrop> itemDrops
  2: optional list<item_drops.TItemDrop> stashDrops  // added to the stash
}

struct TEnduranceTowerReviveRequest {
  1: optional string eventId
  2: optional string characterId
  3: optional string itemId  // the item with which the player pays
  4: optional i16 reviveCurveCounter  // the step of the price that the player saw
  5: optional bool predefinedAttacker  // true for a lent character
}

struct TEnduranceTowerClaimStashRequest {
  1: optional string eventId
  2: optional string currentStageId
}

struct TEnduranceTowerClaimStashResponse {
  1: optional list<item_drops.TItemDrop> itemDrops
  2: optional tower_state.TEnduranceTowerState enduranceTowerState
}
