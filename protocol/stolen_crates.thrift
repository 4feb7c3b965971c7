// The players who took a crate from a bank, and those who defended it.
namespace * quib.protocol.stolen_crates

include "battle_parameters.thrift"
include "matchmaking.thrift"

struct TStolenCrateHistory {
  1: optional string thiefId
  2: optional string name  // the thief's, as are the next two
  3: optional i32 level
  4: optional i32 trophies
  5: optional bool revengeAvailable
  6: optional list<matchmaking.TMatchmakingDefender> thiefDefenders
  7: optional string bankRegion
  8: optional string defenderName
  9: optional i32 defenderLevel
  10: optional i32 defenderTrophies
  11: optional string thiefTitle
  12: optional string defenderTitle
  // By slot; absent: no crate was stolen from the bank.
  13: optional list<battle_parameters.TBattleCharacter> defenderCharacters
}

struct TGetStolenCrateHistoryRequest {
  1: optional string playerId
}

struct TGetStolenCrateHistoryResponse {
  1: optional map<string, TStolenCrateHistory> stolenCrates  // by the player item of the bank
}

struct TGetBankStolenCrateHistoryRequest {
  1: optional string playerId  // the bank's owner
  2: optional string bankId  // a player item
}

struct TGetBankStolenCrateHistoryResponse {
  1: optional TStolenCrateHistory thiefInfo  // absent: no thief
}
