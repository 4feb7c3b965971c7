// The player's gadgets and changes to them. Stats are given by type of stat boost, with values in ten-thousandths.
namespace * quib.protocol.player_gadgets

include "gadgets.thrift"

struct TGadgetPrimaryStat {
  1: optional i32 stat
  2: optional i32 value
}

struct TPlayerGadget {
  1: optional string playerGadgetId
  2: optional string gadgetRarityId
  3: optional string gadgetSetId
  4: optional TGadgetPrimaryStat primaryStat
  5: optional list<map<i32, i32>> subStats  // values of the same stat are added
  6: optional string equippedByCharacter  // empty: not equipped
  7: optional i32 level
  9: optional bool newFlag  // the player hasn't looked at it yet
  10: optional bool favorite
  11: optional i32 equippedSlot
}

enum TEGadgetChangeType {
  LEVEL_UP = 0,
  NEW = 1,
  FAVORITE = 2,
  UNEQUIPPED_BY_CHARACTER = 3,
  EQUIPPED_BY_CHARACTER = 4,
  RECYCLE = 5,
}

// Only the fields for the type of change are set.
struct TPlayerGadgetChange {
  1: optional string gadgetId
  2: optional TEGadgetChangeType gadgetChangeType
  3: optional i32 oldLevel
  4: optional i32 newLevel
  5: optional bool newFlag
  6: optional bool favorite
  7: optional string unequippedByCharacter
  8: optional string equippedByCharacter  // empty when the gadget is taken off
  9: optional bool recycled
  10: optional i32 equippedSlot  // -1 when the gadget is taken off
}

enum TEBlockedReason {
  BRAWL = 0,
  ARENA_DEFENDERS = 1,
  ALLIANCE_WARS_DEFENDERS = 2,
  ARENA_EXHAUSTED_ATTACKERS = 3,
  ALLIANCE_WARS_EXHAUSTED_ATTACKERS = 4,
}

// Why a character's gadgets cannot be changed.
struct TBlockedState {
  1: optional TEBlockedReason blockedReason
  2: optional string context  // the arena's pool; empty for other reasons
}

struct TListPlayerGadgetsRequest {
}

struct TListPlayerGadgetsResponse {
  1: optional list<TPlayerGadget> playerGadgets
  2: optional list<gadgets.TGadgetRarity> gadgetRarities
  3: optional list<gadgets.TGadgetSet> gadgetSets
  4: optional list<gadgets.TGadgetDrop> gadgetDrops
  5: optional i32 inventoryLimit
  6: optional map<string, list<TBlockedState>> blockedCharacters
  7: optional map<string, list<string>> restrictedSkillCharactersItemGroups  // characters by item group
}

struct TUpdatePlayerGadgetsRequest {
  1: optional list<TPlayerGadgetChange> playerGadgetChanges  // in the order they were made
}

struct TUpdatePlayerGadgetsResponse {
  1: optional list<TPlayerGadget> modifiedGadgets  // without recycled ones
}
