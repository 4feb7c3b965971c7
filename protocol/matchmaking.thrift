// The opponents that the player may raid. Times are server time in milliseconds.
namespace * quib.protocol.matchmaking

include "battle_parameters.thrift"

// The main data of a defending character; TBattleCharacter has all of them.
struct TMatchmakingDefender {
  1: optional string characterId
  2: optional i32 level
  3: optional i32 quality
  4: optional i32 evolution
  5: optional i32 promotion
  16: optional list<battle_parameters.TBattleGadget> gadgets
  17: optional list<battle_parameters.TBattleGadgetSet> gadgetSets
}

struct TMatchmakingEntry {
  1: optional string matchmakingId  // starts the raid
  2: optional string name
  3: optional i32 trophies
  4: optional i32 level
  5: optional string targetRegion
  6: optional string crateIdentifier  // the crate at stake, of the catalogue
  7: optional list<TMatchmakingDefender> defenderList
  8: optional i32 maxTrophiesAwarded
  9: optional i64 readyAtMillis  // when the crate can be opened; 0 or less: its timer has not started
  10: optional string targetId  // the opponent's player id
  11: optional bool bot
  12: optional string activeTitle
  13: optional list<battle_parameters.TBattleCharacter> battleDefenders  // by slot
}

struct TMatchmakingSearchResult {
  1: optional list<TMatchmakingEntry> matchmakingEntryList
  3: optional i64 resultExpirationTimeout  // valid until then
  4: optional i32 currentSearchRefreshes  // already used
}
