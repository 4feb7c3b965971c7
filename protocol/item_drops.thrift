// Items granted by the server.
namespace * quib.protocol.item_drops

include "player_gadgets.thrift"

struct TItemDrop {
  1: optional string itemId
  2: optional i32 amount
  3: optional bool isSpecial  // shown as a rare prize
  4: optional bool ignoreQuantityCap  // may exceed the maximum that a player can own
}

// One of the three is set. If there are several, a gadget takes precedence over a duplicate's drop, and that over an
// ordinary drop.
struct TRequestItemDrop {
  1: optional TItemDrop itemDrop
  2: optional player_gadgets.TPlayerGadget playerGadget
  3: optional TItemDrop duplicatedPromotionDrops  // for a character promotion that the player already had
}

// How a group is reduced to one item per character: by the given relation, or to its first item.
enum TEItemReferenceListBehaviorType {
  OTHER = 0,
  GEM = 1,
  CHARACTER_PIECE = 2,
  GOLDEN_TICKET = 3,
  TICKET = 4,
  MATERIAL = 5,
  POTION = 6,
  GOLD = 7,
  ENERGY = 8,
  ACCOUNT_XP = 9,
  GAME_TITLE = 10,
  CHARACTER_ARCHETYPE = 11,
  CHARACTER_FAMILY = 12,
  CHARACTER_ORIGINAL = 13,
  CHARACTER_RACE = 14,
  CHARACTER_RARITY = 15,
  CHARACTER_REGION = 16,
  CHARACTER_THEME = 17,
  DROP_AMOUNT_DONT_AGGREGATE = 18,
}

struct TItemGroup {
  1: optional list<string> itemReferenceList
  2: optional TEItemReferenceListBehaviorType itemReferenceListBehaviorType
}
