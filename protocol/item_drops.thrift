// What the server grants.
namespace * quib.protocol.item_drops

include "player_gadgets.thrift"

struct TItemDrop {
  1: optional string itemId
  2: optional i32 amount
  3: optional bool isSpecial  // shown as a rare prize
  4: optional bool ignoreQuantityCap  // granted beyond what a player may hold of it
}

// Holds one of the three. A gadget counts before a duplicate's drop, and that before an ordinary one.
struct TRequestItemDrop {
  1: optional TItemDrop itemDrop
  2: optional player_gadgets.TPlayerGadget playerGadget
  3: optional TItemDrop duplicatedPromotionDrops  // for a character promotion that the player already had
}

// How a group stands for one item per character: by the relation named, else by its first item.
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
