// The player's state in each live-ops event, which only the server determines. Dates are in milliseconds; -1 means
// none.
namespace * quib.protocol.player_live_ops

include "live_ops_events.thrift"

enum TEAllianceCrateClaimState {
  UNCLAIMED = 0,
  CLAIMED = 1,
}

enum TELiveOpsEventRequirementType {
  PLAYER_LEVEL = 0,
  TIME = 1,
}

struct TPlayerLiveOpsEvent {
  1: optional string id
  2: optional string liveopsEventId
  3: optional live_ops_events.TELiveOpsEventState state
  4: optional i64 startedDate  // start of the player's own run
  5: optional i64 startDate
  6: optional i64 claimDate
  7: optional i64 endDate
  8: optional i64 previewDelta  // from the start to the preview
}

struct TListPlayerLiveOpsEventResponse {
  1: optional list<TPlayerLiveOpsEvent> playerLiveOpsEventList
}

struct TPlayerAllianceCrateLiveOpsEvent {
  1: optional string id
  2: optional string liveopsEventId
  3: optional live_ops_events.TELiveOpsEventState state
  4: optional i64 startedDate  // start of the player's own run
  5: optional TEAllianceCrateClaimState claimState
  6: optional i64 startDate
  7: optional i64 claimDate
  8: optional i64 endDate
  9: optional i64 previewDelta  // from the start to the preview
}

struct TListPlayerAllianceCrateLiveOpsEventResponse {
  1: optional list<TPlayerAllianceCrateLiveOpsEvent> playerAllianceCrateLiveOpsEventList
}

struct TPlayerCrateInjectionLiveOpsEvent {
  1: optional string id
  2: optional string liveopsEventId
  3: optional live_ops_events.TELiveOpsEventState state
  4: optional i64 startedDate  // start of the player's own run
  5: optional bool firstDeliveryDone
  6: optional i64 startDate
  7: optional i64 claimDate
  8: optional i64 endDate
  9: optional i64 previewDelta  // from the start to the preview
}

struct TListPlayerCrateInjectionLiveOpsEventResponse {
  1: optional list<TPlayerCrateInjectionLiveOpsEvent> playerCrateInjectionLiveOpsEventList
}

struct TLiveOpsStateRequirement {
  1: optional TELiveOpsEventRequirementType type
  2: optional string value  // the level or the time
}

struct TNextStatesRequirementsMap {
  // By the state to be entered.
  1: optional map<live_ops_events.TELiveOpsEventState, list<TLiveOpsStateRequirement>> requirementsMap
}
