// Recipes: the price of a change to the player's items, and the items to which it applies.
namespace * quib.protocol.recipes

include "assets.thrift"
include "item_drops.thrift"
include "item_references.thrift"

struct TRecipeIngredient {
  1: optional string itemId
  2: optional i32 amount
}

// An ingredient that is a different item for each character.
struct TGenericIngredient {
  1: optional string genericItemReference  // a TGenericItem
  2: optional i32 genericItemAmount
}

struct TOpenCrateRecipe {
  1: optional string id
  2: optional string name
  3: optional i16 maximumInstances
  4: optional i16 requiredPlayerLevel
  5: optional list<TRecipeIngredient> ingredients
  6: optional list<string> applicableTo  // crates
  7: optional string rewardReference
  8: optional bool ignorePlayerLevelRequirement
  9: optional map<assets.TEAssetType, string> assetsMap
  10: optional string hashReference
}

// The price in gems is for the crate's full time. For the remaining time, the game charges its share, rounded up.
struct TInstantOpenCrateRecipe {
  1: optional string id
  2: optional string name
  3: optional i16 maximumInstances
  4: optional i16 requiredPlayerLevel
  5: optional list<TRecipeIngredient> ingredients
  6: optional list<string> applicableTo  // crates
  7: optional string rewardReference
  8: optional bool ignorePlayerLevelRequirement
  9: optional map<assets.TEAssetType, string> assetsMap
  10: optional string hashReference
}

// A spin button with its price.
struct TOpenGachaRecipe {
  1: optional string id
  2: optional string name
  3: optional i16 maximumInstances
  4: optional i16 requiredPlayerLevel
  5: optional list<TRecipeIngredient> ingredients  // the first one is the price of one press
  6: optional list<string> applicableTo  // gachas
  7: optional string rewardReference
  8: optional bool ignorePlayerLevelRequirement
  9: optional map<assets.TEAssetType, string> assetsMap
  10: optional string hashReference
}

struct TUpgradePlayerLevelRecipe {
  1: optional string id
  2: optional string name
  3: optional i16 maximumInstances
  4: optional i16 requiredPlayerLevel
  5: optional list<TRecipeIngredient> ingredients
  6: optional list<string> applicableTo  // the player's experience item
  7: optional string rewardReference
  8: optional bool ignorePlayerLevelRequirement
  9: optional map<assets.TEAssetType, string> assetsMap
  10: optional string hashReference
}

struct TCreateAllianceRecipe {
  1: optional string id
  2: optional string name
  3: optional i16 maximumInstances
  4: optional i16 requiredPlayerLevel
  5: optional list<TRecipeIngredient> ingredients
  6: optional list<string> applicableTo
  7: optional string rewardReference
  8: optional bool ignorePlayerLevelRequirement
  9: optional map<assets.TEAssetType, string> assetsMap
  10: optional string hashReference
}

struct TAcquireBuildingRecipe {
  1: optional string id
  2: optional string name
  3: optional i16 maximumInstances
  4: optional i16 requiredPlayerLevel
  5: optional list<TRecipeIngredient> ingredients
  6: optional list<string> applicableTo
  7: optional string rewardReference
  8: optional bool ignorePlayerLevelRequirement
  9: optional map<assets.TEAssetType, string> assetsMap
  10: optional string hashReference
}

struct TUpgradeBuildingRecipe {
  1: optional string id
  2: optional string name
  3: optional i16 maximumInstances
  4: optional i16 requiredPlayerLevel
  5: optional list<TRecipeIngredient> ingredients
  6: optional list<string> applicableTo
  7: optional string rewardReference
  8: optional bool ignorePlayerLevelRequirement
  9: optional i16 startingLevel
  10: optional i16 targetLevel
  11: optional map<assets.TEAssetType, string> assetsMap
  12: optional list<item_drops.TItemDrop> bestPossibleRewards
  13: optional string hashReference
}

// Claims a mission action.
struct TClaimActionRecipe {
  1: optional string id
  2: optional string name
  3: optional i16 maximumInstances
  4: optional i16 requiredPlayerLevel
  5: optional list<TRecipeIngredient> ingredients
  6: optional list<string> applicableTo
  7: optional string rewardReference
  8: optional bool ignorePlayerLevelRequirement
  9: optional map<assets.TEAssetType, string> assetsMap
  10: optional string hashReference
}

struct TInstantClaimActionRecipe {
  1: optional string id
  2: optional string name
  3: optional i16 maximumInstances
  4: optional i16 requiredPlayerLevel
  5: optional list<TRecipeIngredient> ingredients
  6: optional list<string> applicableTo
  7: optional string rewardReference
  8: optional bool ignorePlayerLevelRequirement
  9: optional map<assets.TEAssetType, string> assetsMap
  10: optional string hashReference
  12: optional item_references.TQuantifiedGameItemReferenceCurve scalableGemPrice
}

struct TListOpenCrateRecipeResponse {
  1: optional list<TOpenCrateRecipe> openCrateRecipeList
}

struct TListInstantOpenCrateRecipeResponse {
  1: optional list<TInstantOpenCrateRecipe> instantOpenCrateRecipeList
}

struct TListOpenGachaRecipeResponse {
  1: optional list<TOpenGachaRecipe> openGachaRecipeList
}

struct TListUpgradePlayerLevelRecipeResponse {
  1: optional list<TUpgradePlayerLevelRecipe> upgradePlayerLevelRecipeList
}

struct TListCreateAllianceRecipeResponse {
  1: optional list<TCreateAllianceRecipe> createAllianceRecipeList
}

struct TListAcquireBuildingRecipeResponse {
  1: optional list<TAcquireBuildingRecipe> acquireBuildingRecipeList
}

struct TListUpgradeBuildingRecipeResponse {
  1: optional list<TUpgradeBuildingRecipe> upgradeBuildingRecipeList
}

struct TListClaimActionRecipeResponse {
  1: optional list<TClaimActionRecipe> claimActionRecipeList
}

struct TListInstantClaimActionRecipeResponse {
  1: optional list<TInstantClaimActionRecipe> instantClaimActionRecipeList
}
