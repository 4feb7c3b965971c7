// Requests that apply a recipe to the player's items. "recipeId" is the id of a recipe in the catalogue.
namespace * quib.protocol.recipe_requests

struct TUpgradePlayerLevelRecipeRequest {
  1: optional string recipeId
}

struct TUnlockCharacterRecipeRequest {
  1: optional string recipeId
  2: optional string characterId
}

struct TUpgradeCharacterLevelRecipeRequest {
  1: optional string recipeId
  2: optional string characterId
}

struct TUpgradeCharacterQualityRecipeRequest {
  1: optional string recipeId
  2: optional string characterId
}

struct TUpgradeCharacterEvolutionRecipeRequest {
  1: optional string recipeId
  2: optional string characterId
}

struct TConsumePotionRecipeRequest {
  1: optional string recipeId
  2: optional string characterId
  3: optional map<string, i16> potionIdsAndCycles  // number of each potion
}

struct TOpenCrateRecipeRequest {
  1: optional string recipeId
  2: optional string sharedCrateId  // the player's crate, shared or not
}

struct TInstantOpenCrateRecipeRequest {
  1: optional string recipeId
  2: optional string sharedCrateId
}

struct TOpenGachaRecipeRequest {
  1: optional string recipeId
  2: optional string gachaId
  3: optional i16 buttonId = -1  // the buttonIndex of the button pressed
}

struct TCreateAllianceRecipeRequest {
  1: optional string recipeId
  2: optional string allianceId  // the catalogue's alliance item, not the new alliance
  3: optional string allianceName
  4: optional string allianceDescription
  5: optional i32 minimumLevel
  6: optional i32 minimumTrophyCount
  7: optional string palette  // of the flag
  8: optional string source  // the emblem on the flag
  9: optional bool inviteOnly
}

// Also acquires a house.
struct TAcquireBuildingRecipeRequest {
  1: optional string recipeId
  2: optional string buildingId
  3: optional i32 x
  4: optional i32 y
  5: optional i32 z
}

struct TUpgradeBuildingRecipeRequest {
  1: optional string recipeId
  2: optional string playerBuildingId
}

struct TClaimActionRecipeRequest {
  1: optional string recipeId
  2: optional string playerActionId  // the player's mission action
}

struct TInstantClaimActionRecipeRequest {
  1: optional string recipeId
  2: optional string playerActionId
}
