// The battles of a Zaph event that the player fights alone.
namespace * quib.protocol.zaph_battles

include "battle_results.thrift"
include "item_drops.thrift"
include "matchmaking.thrift"

struct TStartZaphStageRequest {
  1: optional string eventId
  2: optional string stageId
  3: optional list<string> attackers  // character ids
}

struct TStartZaphStageResponse {
  1: optional i32 seed
}

struct TFinishZaphStageRequest {
  1: optional string eventId
  2: optional string stageId
  3: optional i32 starCount
  4: optional list<string> attackers  // character ids
  5: optional list<matchmaking.TMatchmakingDefender> defenders
  6: optional map<string, i32> attackerCharactersPower  // by character id
  7: optional map<string, i32> defenderCharactersPower  // by character id
  8: optional list<battle_results.TBattleInput> battleInputs
}

struct TFinishZaphStageResponse {
  1: optional list<item_drops.TItemDrop> itemDrops
}
