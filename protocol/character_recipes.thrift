// Recipes that unlock a character or raise its level, quality or evolution.
namespace * quib.protocol.character_recipes

include "assets.thrift"
include "recipes.thrift"

struct TUnlockCharacterRecipe {
  1: optional string id
  2: optional string name
  3: optional i16 maximumInstances
  4: optional i16 requiredPlayerLevel
  // One without an item stands for the character's pieces; the player reads of no other.
  5: optional list<recipes.TRecipeIngredient> ingredients
  6: optional list<string> applicableTo
  7: optional string rewardReference
  8: optional bool ignorePlayerLevelRequirement
  9: optional i16 targetQuality  // the quality it starts with
  10: optional map<assets.TEAssetType, string> assetsMap
  11: optional string hashReference
}

// The game asks for each level by itself, as soon as a character has its experience: that comes from potions.
struct TUpgradeCharacterLevelRecipe {
  1: optional string id
  2: optional string name
  3: optional i16 maximumInstances
  4: optional i16 requiredPlayerLevel
  5: optional list<recipes.TRecipeIngredient> ingredients
  6: optional list<string> applicableTo
  7: optional string rewardReference
  8: optional bool ignorePlayerLevelRequirement
  9: optional map<assets.TEAssetType, string> assetsMap
  10: optional string hashReference
}

// For characters from startingQuality to just below targetQuality.
struct TUpgradeCharacterQualityRecipe {
  1: optional string id
  2: optional string name
  3: optional i16 maximumInstances
  4: optional i16 requiredPlayerLevel
  5: optional list<recipes.TRecipeIngredient> ingredients  // one without an item stands for the character's pieces
  6: optional list<string> applicableTo
  7: optional string rewardReference
  8: optional bool ignorePlayerLevelRequirement
  9: optional i16 startingQuality
  10: optional i16 targetQuality
  11: optional map<assets.TEAssetType, string> assetsMap
  12: optional string hashReference
}

struct TUpgradeCharacterEvolutionRecipe {
  1: optional string id
  2: optional string name
  3: optional i16 maximumInstances
  4: optional i16 requiredPlayerLevel
  5: optional list<recipes.TRecipeIngredient> ingredients  // evolving takes those of the map instead
  6: optional list<string> applicableTo
  7: optional string rewardReference
  8: optional bool ignorePlayerLevelRequirement
  9: optional map<i32, list<recipes.TGenericIngredient>> evolutionIngredientMap  // by the evolution level they buy
  10: optional map<assets.TEAssetType, string> assetsMap
  11: optional string hashReference
}

struct TListUnlockCharacterRecipeResponse {
  1: optional list<TUnlockCharacterRecipe> unlockCharacterRecipeList
}

struct TListUpgradeCharacterLevelRecipeResponse {
  1: optional list<TUpgradeCharacterLevelRecipe> upgradeCharacterLevelRecipeList
}

struct TListUpgradeCharacterQualityRecipeResponse {
  1: optional list<TUpgradeCharacterQualityRecipe> upgradeCharacterQualityRecipeList
}

struct TListUpgradeCharacterEvolutionRecipeResponse {
  1: optional list<TUpgradeCharacterEvolutionRecipe> upgradeCharacterEvolutionRecipeList
}
