// What the player does in an idle mission. The client predicts each outcome, so it says for which
// moment, in milliseconds, and with which version of its prediction; the answer brings the next seed.
// The player reads the prediction, so a server has to draw the same, as source/Features/Missions/Prediction/ does.
namespace * quib.protocol.mission_requests

include "missions.thrift"

struct TMissionsEvaluateRequest {
}

// Empty: there is no mission, and the last one's vault can't be emptied until the next begins.
struct TMissionsEvaluateResponse {
  1: optional missions.TIdleMissionConfig config
  2: optional missions.TIdleMissionPlayerState playerIdleState
}

struct TMissionsAssignToonsRequest {
  1: optional string eventKey
  2: optional map<i32, string> characterIds  // by slot, without gaps; all slots at once
  3: optional i64 clientGeneratedCurrentTime
  4: optional string predictionVersion
}

struct TMissionsAssignToonsResponse {
  1: optional map<i32, missions.TIdleMissionPlayerSlot> playerSlots  // by slot
  2: optional map<i32, map<i32, missions.TMissionsPossibleRewards>> possibleRewards  // by tier and slot
  3: optional i64 seed
}

struct TMissionsClaimRewardsRequest {
  1: optional string eventKey
  2: optional i64 clientGeneratedCurrentTime
  3: optional string predictionVersion
}

struct TMissionsClaimRewardsResponse {
  1: optional i64 seed
  2: optional map<i32, missions.TIdleMissionPlayerSlot> playerSlots  // by slot
}

// Buys what the slots collect in a fixed time.
struct TMissionsQuickClaimRewardsRequest {
  1: optional string eventKey
  2: optional i64 clientQuickClaimTime  // start of the event + number of the claim * its time window
  3: optional string predictionVersion
}

struct TMissionsQuickClaimRewardsResponse {
  1: optional i64 seed
  2: optional map<i32, missions.TIdleMissionPlayerSlot> playerSlots  // by slot
}
