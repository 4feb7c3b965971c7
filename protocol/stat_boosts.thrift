// Stat boosts that players buy for groups of characters, level by level. Boosted stats are given by type of stat boost,
// with values in ten-thousandths.
namespace * quib.protocol.stat_boosts

include "assets.thrift"
include "item_references.thrift"

struct TStatBoostTab {
  1: optional string identifier
  2: optional string name
  3: optional i32 weight
  // The item that unlocks the tab: statBoostFeature for the arena's tab, statBoostFeatureV2 for that of the wars.
  4: optional string enablingFeatureId
  5: optional map<assets.TEAssetType, string> assetsMap
  6: optional map<string, string> localizationKeysMap  // by role: "TITLE"
  7: optional string iconUrl
  8: optional list<string> spriteTags
  // By the number of refunds so far; absent: no refunds.
  9: optional item_references.TQuantifiedGameItemReferenceCurve refundCostCurve
}

struct TStatBoostCategory {
  1: optional string identifier
  2: optional string name
  3: optional i32 weight  // lower first
  4: optional map<assets.TEAssetType, string> assetsMap
  5: optional map<string, string> localizationKeysMap  // by role: "TITLE", "SHORT_TITLE", "DESCRIPTION"
  6: optional string iconUrl
  7: optional list<string> spriteTags
  8: optional string statBoostTab
  9: optional string descriptionIcon
}

// Applies to the characters of all groups.
struct TStatBoostSecondaryBoost {
  1: optional map<i32, i32> secondaryBoosts
  2: optional list<string> characterIds
}

struct TStatBoostLevel {
  1: optional i16 level
  2: optional map<i32, i32> statBoosts  // applies to the group's own characters
  3: optional map<string, i32> requirements  // items that the step to this level costs
  4: optional map<assets.TEAssetType, string> assetsMap
  5: optional map<string, string> localizationKeysMap
  6: optional list<string> spriteTags
  7: optional list<TStatBoostSecondaryBoost> secondaryBoosts
}

struct TStatBoostGroup {
  1: optional string identifier
  2: optional string name
  3: optional i32 weight  // lower first
  4: optional list<string> characterIds  // owning one of these characters unlocks the group
  5: optional map<string, list<TStatBoostLevel>> categoryLevels  // by category, from level 1
  6: optional map<assets.TEAssetType, string> assetsMap
  7: optional map<string, string> localizationKeysMap  // "TITLE", "DESCRIPTION", while locked "SHORT_DESCRIPTION"
  8: optional string iconUrl
  9: optional list<string> spriteTags
}

// All by identifier.
struct TStatBoostConfig {
  1: optional map<string, TStatBoostCategory> categories
  2: optional map<string, TStatBoostGroup> groups
  3: optional map<string, TStatBoostTab> tabs
}
