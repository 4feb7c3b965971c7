// Resuming a battle that was never finished.
namespace * quib.protocol.battle_retry

include "battle_parameters.thrift"

enum TEBattleType {
  PVP = 0,
  PVE = 1,
  ZAPH = 2,
  ARENA = 3,
  ALLIANCE_WARS = 4,
  ENDURANCE_TOWER = 5,
  ZAPH_ALLIANCE = 6,
}

struct TEvaluateRetryBattleResponse {
  // 0: nothing to resume; 1: offer customer support; 2: offer to resume, only for the arena and wars
  1: optional i32 battleState
  2: optional TEBattleType battleType
  3: optional map<string, string> battleData  // "battleId", "tournamentId", "enemyAlliance", "nodeId", "eventId"
}

struct TRetryConfirmationRequest {
  1: optional string battleId
  2: optional bool retryBattle  // false: the player abandons the battle
}

struct TRetryConfirmationResponse {
  1: optional battle_parameters.TBattleParameters battleParameters
}
