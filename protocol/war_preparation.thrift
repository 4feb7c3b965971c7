// The preparation of an alliance for a war: enlisting, defending nodes, donating to buffs. Each response about a node
// contains its new state.
namespace * quib.protocol.war_preparation

include "war_state.thrift"

struct TEnlistAllianceOnWarRequest {
  1: optional string eventId
}

struct TAllianceWarAssignTeamOnNodeRequest {
  1: optional string eventId
  2: optional string warGroupId
  3: optional string nodeId
  4: optional list<string> defenders  // replaced by defenderTeams
  5: optional map<i32, list<string>> defenderTeams  // team number, from 1 → characters
}

struct TAllianceWarAssignTeamOnNodeResponse {
  1: optional war_state.TWarNodeState updatedState
}

struct TAllianceWarRemoveDefendersRequest {
  1: optional string eventId
  2: optional string warGroupId
  3: optional string nodeId
  4: optional string defenderId  // the player whose teams are removed
}

struct TAllianceWarRemoveDefendersResponse {
  1: optional war_state.TWarNodeState updatedState
}

struct TAllianceWarReorderTeamsRequest {
  1: optional list<i32> teamsOrder  // the old team numbers in their new order
  2: optional string warGroupId
  3: optional string nodeId
  4: optional string eventId
}

struct TAllianceWarReorderTeamsResponse {
  1: optional war_state.TWarNodeState updatedState
}

// Locks or unlocks a node, depending on roleId.
struct TAllianceWarUnlockNodeRequest {
  1: optional string eventId
  2: optional string warGroupId
  3: optional string nodeId
  4: optional i32 roleId  // the lowest that may defend it: a TERoleInAlliance, or 4 for a co-leader
}

struct TAllianceWarUnlockNodeResponse {
  1: optional war_state.TWarNodeState updatedState
}

struct TAllianceWarContributeToNodeRequest {
  1: optional string eventId
  2: optional string warGroupId
  3: optional string nodeId
  4: optional i32 contribution
}

struct TAllianceWarContributeToNodeResponse {
  1: optional war_state.TWarNodeState updatedNode
}

struct TAllianceWarBuffRequest {
  1: optional string eventId
  2: optional string warGroupId
  3: optional string buffId  // of a TBuffMap
  4: optional i32 contribution  // in war coins; the server should accept only as many as the buff still needs
}

struct TAllianceWarBuffResponse {
  1: optional string buffId
  2: optional i32 totalContributions
}
