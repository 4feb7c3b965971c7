// Raids on other players' banks: the rules, and the log of attacks on the player's own banks.
namespace * quib.protocol.competitive_play

include "item_drops.thrift"

enum TEBattleStatus {
  AVAILABLE = 0,
  STARTED = 1,
}

struct TCompetitivePlayConfig {
  1: optional string id
  2: optional string name
  3: optional string battleCostItemId
  4: optional i32 battleCostQuantity
  5: optional i32 minNumberOfDefenders  // minimum team size, for attackers, too
  6: optional i32 maxNumberOfDefenders  // number of team slots: at most four, which is also the default
  7: optional i32 maximumRefreshesBeforeBattle  // new draws of opponents
}

struct TListCompetitivePlayConfigResponse {
  1: optional list<TCompetitivePlayConfig> competitivePlayConfigList
}

struct TPlayerQuickPlayBattle {
  1: optional string id
  2: optional string itemId
  3: optional i32 quantity
  4: optional string clientData
  5: optional string name
  7: optional TEBattleStatus status
}

struct TListPlayerQuickPlayBattleResponse {
  1: optional list<TPlayerQuickPlayBattle> playerQuickPlayBattleList
}

// A character as it fought.
struct TPlayerCharacterSnapshot {
  1: optional string characterItemId
  2: optional i32 level
  3: optional i32 quality
  4: optional i32 evolution
  5: optional i32 promotion
}

struct TPlayerQuickPlayDefenseLogEntry {
  1: optional string id
  2: optional i32 numberOfStars
  3: optional list<item_drops.TItemDrop> defenderReward
  4: optional i32 attackerLevel
  5: optional string attackerName
  6: optional list<TPlayerCharacterSnapshot> attackerCharacters
  7: optional string bankId
  8: optional list<TPlayerCharacterSnapshot> defenderCharacters
}

// An attack on one of the player's banks.
struct TPlayerCompetitivePlayDefenseLogEntry {
  1: optional string id
  2: optional i32 numberOfStars
  3: optional list<item_drops.TItemDrop> defenderReward  // to be claimed
  4: optional i32 attackerLevel
  5: optional string attackerName
  6: optional list<TPlayerCharacterSnapshot> attackerCharacters
  7: optional string bankId
  8: optional list<TPlayerCharacterSnapshot> defenderCharacters
  9: optional i32 attackerTrophiesCount
  10: optional i32 defenderTrophiesOutcome  // won or lost by this attack
  11: optional string attackedId  // in spite of its name, the attacker's player id
  12: optional i64 creationTimestamp
}

struct TPlayerDefenseLogList {
  1: optional list<TPlayerQuickPlayDefenseLogEntry> quickPlayDefenseLogEntryList
  2: optional list<TPlayerCompetitivePlayDefenseLogEntry> competitivePlayDefenseLogEntryList
}
