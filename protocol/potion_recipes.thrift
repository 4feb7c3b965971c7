// Recipes that feed experience potions to a character, and the gold that the experience costs.
namespace * quib.protocol.potion_recipes

include "assets.thrift"
include "recipes.thrift"

// Character levels, both included.
struct TLevelRange {
  1: optional i32 minLevel
  2: optional i32 maxLevel
} (scope = "Potion")

// The price in gold per point of experience at these levels, rounded down for each level. Experience beyond the highest
// level is free.
struct TIngredientMultiplier {
  1: optional TLevelRange levelRange
  2: optional i32 multiplier
  3: optional double multiplierWithDecimalPrecision  // used in floatIngredientMultiplier
}

struct TConsumePotionRecipe {
  1: optional string id
  2: optional string name
  3: optional i16 maximumInstances
  4: optional i16 requiredPlayerLevel
  5: optional list<recipes.TRecipeIngredient> ingredients
  6: optional list<string> applicableTo  // the first recipe is used for every character
  7: optional string rewardReference
  8: optional bool ignorePlayerLevelRequirement
  9: optional map<assets.TEAssetType, string> assetsMap
  10: optional string xpRateItemId
  11: optional i32 xpRateValue
  12: optional list<TIngredientMultiplier> ingredientMultipliers
  13: optional string hashReference
  14: optional list<TIngredientMultiplier> floatIngredientMultiplier  // if set, it replaces ingredientMultipliers
}

struct TListConsumePotionRecipeResponse {
  1: optional list<TConsumePotionRecipe> consumePotionRecipeList
}
