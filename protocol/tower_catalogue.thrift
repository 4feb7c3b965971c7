// Endurance towers: floors with stages, which the player climbs with characters that keep their injuries.
namespace * quib.protocol.tower_catalogue

include "assets.thrift"
include "battle_modes.thrift"
include "campaign_stages.thrift"
include "crates.thrift"
include "item_references.thrift"

struct TEnduranceTowerStage {
  1: optional string id
  2: optional string name
  4: optional i32 energyCost  // in the tower's own energy
  5: optional list<campaign_stages.TStageDefender> defenders  // each character once
  6: optional string rewardHash  // given for a victory
  7: optional string stashRewardHash  // what a victory adds to the stash
  8: optional list<string> injectedSkillList  // given to the player's team
  9: optional bool unlockStash  // a victory lets the player claim the stash
  10: optional map<string, string> localizationKeysMap  // "TITLE", where {0} is the stage's number, and "DESCRIPTION"
  11: optional i32 weight  // not used: stages keep the order of the list
  12: optional string relatedRegion
  13: optional list<battle_modes.TPredefinedAttacker> predefinedAttackers  // lent to the player
  14: optional battle_modes.TPredefinedStats predefinedStats
}

struct TEnduranceTowerFloor {
  1: optional string id
  2: optional string name
  3: optional list<TEnduranceTowerStage> stages
  4: optional map<assets.TEAssetType, string> assetsMap
  5: optional map<string, string> localizationKeysMap  // "TITLE", where {0} is the floor's number
  6: optional i32 weight  // not used: floors keep the order of the list
  7: optional string initialStashRewardHash  // in the stash when the player arrives
}

struct TEnduranceTower {
  1: optional string id
  2: optional string name
  3: optional string energyId
  4: optional list<TEnduranceTowerFloor> floors  // from the entrance upwards
  5: optional i32 backgroundTopColor  // 0xRRGGBB, always opaque
  6: optional i32 backgroundBottomColor
  7: optional crates.TBrawlCharacterRestrictions characterRestrictions
  8: optional map<assets.TEAssetType, string> assetsMap
  9: optional map<string, string> localizationKeysMap  // by role: "TITLE", "DESCRIPTION", "SHORT_TITLE"
}

// Prices of a revival, by the number of earlier revivals of the character. The second price is for players who can't
// pay the first one.
struct TEnduranceTowerRules {
  1: optional string id
  2: optional string name
  3: optional item_references.TQuantifiedGameItemReferenceCurve mainReviveIngredientCurve
  4: optional item_references.TQuantifiedGameItemReferenceCurve secondaryReviveIngredientCurve
}
