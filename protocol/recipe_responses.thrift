// What applying a recipe has given. The changed items themselves come with the envelope.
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
  3: optional list<item_drops.TRequestItemDrop> requestItemDrops  // the same, telling gadgets and duplicates
}

struct TOpenMultiGachaRecipeResponse {
  1: optional list<TOpenGachaRecipeResponse> gachasOpen
}
