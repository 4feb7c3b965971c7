// The results of applying a recipe. The changed items themselves are sent in the envelope.
namespace * quib.protocol.recipe_responses

include "item_drops.thrift"

struct TProcessRecipeResponse {
  1: optional list<item_drops.TItemDrop> itemDrops
}

struct TUpgradeCharacterLevelRecipeResponse {
  1: optional list<string> modifiedPlayerModelIds
  2: optional map<i32, list<item_drops.TItemDrop>> itemDropsPerLevel
}

// One spin of a wheel.
struct TOpenGachaRecipeResponse {
  1: optional list<item_drops.TItemDrop> itemDrops
  2: optional i8 wedgeIndex  // where the wheel stops
  // The same drops, with gadgets and duplicates marked as such.
  3: optional list<item_drops.TRequestItemDrop> requestItemDrops
}

struct TOpenMultiGachaRecipeResponse {
  1: optional list<TOpenGachaRecipeResponse> gachasOpen
}
