// Raids on an opponent's bank, and revenge on a player who holds one of the player's own crates. Attackers are
// catalogue characters in slot order.
namespace * quib.protocol.raid_operations

include "battle_parameters.thrift"
include "battle_results.thrift"
include "item_drops.thrift"
include "matchmaking.thrift"

struct TStartRaidRequest {
  1: optional string matchmakingTargetId  // an offer's matchmakingId
  2: optional list<string> attackers
}

struct TRevengeInfoRequest {
  1: optional string sharedCrateId  // id of the player's own crate, a player item
}

struct TRevengeInfoResponse {
  1: optional string playerId  // the player who holds the crate
  2: optional string name
  3: optional i32 rating
  4: optional i32 level
  5: optional string region
  6: optional list<matchmaking.TMatchmakingDefender> defenderList
  7: optional list<battle_parameters.TBattleCharacter> battleDefenders  // by slot
}

struct TStartRevengeRequest {
  1: optional string playerId  // the player who holds the crate
  2: optional string sharedCrateId
  3: optional list<string> attackers
}

// The outcome of a raid or revenge.
struct TEndRaidResponse {
  1: optional list<item_drops.TItemDrop> itemDrops
  2: optional i32 trophiesOutcome
  3: optional bool atRewardLimit  // no more rewards until the reset
  4: optional i64 nextRewardReset  // server time in milliseconds
}

// The first version of raids, which the server still supports.

struct TStartRaidResponse {
  1: optional string playerRaidId
  2: optional i32 seed
  3: optional list<matchmaking.TMatchmakingDefender> defenders
}

struct TStartRevengeResponse {
  1: optional string playerRaidId
  2: optional i32 seed
  3: optional list<matchmaking.TMatchmakingDefender> defenders
}

struct TEndRaidRequest {
  1: optional string playerRaidId
  2: optional bool win
  3: optional list<string> playerCharacterIds
  4: optional i32 starCount
  5: optional map<string, i32> attackerCharactersPower  // by character
  6: optional map<string, i32> defenderCharactersPower  // by character
  7: optional list<battle_results.TBattleInput> battleInputs
}
