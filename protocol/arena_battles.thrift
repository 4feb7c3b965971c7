// The player's moves in an arena tournament: entering it, fighting, the report of a battle.
namespace * quib.protocol.arena_battles

include "battle_parameters.thrift"
include "battle_results.thrift"
include "item_drops.thrift"

// A character of a competitor's team.
struct TCharacterInfo {
  1: optional string characterId
  3: optional i32 level
  4: optional i32 evolution
  5: optional i32 quality
  6: optional map<i32, i32> boostMap  // keys: types of stat boost; values in ten-thousandths
  7: optional i32 promotion
  8: optional list<battle_parameters.TBattleGadget> gadgets
  9: optional list<battle_parameters.TBattleGadgetSet> gadgetSets
}

// A battle between two players of a pool. Battles that haven't been fought yet are included, since they are the only
// source of a player's opponents.
struct TArenaBattle {
  1: optional string eventId
  2: optional string attackerId
  3: optional string defenderId
  4: optional i32 attackerScore
  5: optional bool validScore  // it has been fought
  6: optional i64 timestamp  // milliseconds
  7: optional string battleHistoryUrl  // path below the address of battle histories; empty: not recorded
}

struct TStartArenaBattleRequest {
  1: optional string eventId
  2: optional string targetId  // player id of the opponent
  3: optional list<string> attackers  // character ids in slot order, without empty slots
}

struct TStartArenaBattleResponse {
  1: optional string eventId
  2: optional i32 battleSeed
  3: optional list<TCharacterInfo> attackerTeam
  4: optional list<TCharacterInfo> defenderTeam
}

struct TSubscribeToArenaTournamentRequest {
  1: optional string eventId
  2: optional list<string> defenders  // character ids in slot order, without empty slots
}

struct TFinishArenaBattleRequest {
  1: optional string eventId
  2: optional string targetId  // player id of the opponent
  3: optional list<battle_results.TBattleInput> battleInputs
  4: optional bool won
  5: optional i32 starCount
  6: optional list<string> attackers
  7: optional map<string, i32> attackerCharactersPower  // by character id
  8: optional map<string, i32> defenderCharactersPower  // by character id
}

struct TFinishArenaBattleResponse {
  1: optional list<TArenaBattle> finishedBattles  // replace the client's stored battles of the same tournaments
  2: optional map<string, list<item_drops.TItemDrop>> milestoneResults  // by milestone reached
  3: optional i64 scoreDelta
  4: optional bool isInvalidBattle  // the server requests the battle's log
}
