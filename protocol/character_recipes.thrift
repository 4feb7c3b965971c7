// Recipes that unlock a character or raise its level, quality or evolution.
namespace * quib.protocol.character_recipes

include "assets.thrift"
include "recipes.thrift"

struct TUnlockCharacterRecipe {
  1: optional string id
  2: optional string name
  3: optional i16 maximumInstances
  4: optional i16 requiredPlayerLevel
  // An ingredient without an item stands for the character's pieces, and is the only one that the player sees.
  5: optional list<recipes.TRecipeIngredient> ingredients
  6: optional list<string> applicableTo
  7: optional string rewardReference
  8: optional bool ignorePlayerLevelRequirement
  9: optional i16 targetQuality  // the quality it starts with
  10: optional map<assets.TEAssetType, string> assetsMap
  11: optional string hashReference
}

// The client requests each level automatically as soon as a character has enough experience, which comes from potions.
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
  5: optional list<recipes.TRecipeIngredient> ingredients  // without an item: the character's pieces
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
  5: optional list<recipes.TRecipeIngredient> ingredients  // not used for evolution, which uses the map below
  6: optional list<string> applicableTo
  7: optional string rewardReference
  8: optional bool ignorePlayerLevelRequirement
  9: optional map<i32, list<recipes.TGenericIngredient>> evolutionIngredientMap  // by target evolution level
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
