// Requests for idle missions. The client predicts each result, so a request contains the time, in milliseconds, and the
// version of the client's prediction; the response contains the next seed. Since players see the prediction, a server
// must draw the same results as source/Features/Missions/Prediction/.
namespace * quib.protocol.mission_requests

include "missions.thrift"

struct TMissionsEvaluateRequest {
}

// Empty: there is no mission, and the vault of the last one can't be emptied until the next one begins.
struct TMissionsEvaluateResponse {
  1: optional missions.TIdleMissionConfig config
  2: optional missions.TIdleMissionPlayerState playerIdleState
}

struct TMissionsAssignToonsRequest {
  1: optional string eventKey
  2: optional map<i32, string> characterIds  // by slot, without gaps; always contains all slots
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

// Buys the rewards that the slots collect in a fixed time.
struct TMissionsQuickClaimRewardsRequest {
  1: optional string eventKey
  2: optional i64 clientQuickClaimTime  // start of the event + number of the claim * its time window
  3: optional string predictionVersion
}

struct TMissionsQuickClaimRewardsResponse {
  1: optional i64 seed
  2: optional map<i32, missions.TIdleMissionPlayerSlot> playerSlots  // by slot
}
