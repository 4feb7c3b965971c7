// Items that are collected and spent: tokens, potions, currencies, materials and character pieces. quantityCap is the
// maximum that a player may own; below 1 there is no limit. A localizationKeysMap goes from the role of a text
// ("TITLE", "DESCRIPTION", "SHORT_DESCRIPTION") to its key.
namespace * quib.protocol.consumables

include "assets.thrift"
include "item_common.thrift"

enum TETokenBehaviour {
  PVP_TOKEN = 0,
  SPIN_REFILL = 1,
  PREMIUM_SPIN_REFILL = 2,
  SHIELD = 3,
  CAMPAIGN_ENERGY = 4,  // the energy shown in town; a TPeriodicRewardType refills it
}

// There is one currency of each type; all others are WEBPORTAL.
enum TECurrencyBehaviour {
  SOFT_CURRENCY = 0,
  HARD_CURRENCY = 1,
  TROPHY = 2,
  MASK = 3,
  WEBPORTAL = 4,
}

struct TToken {
  1: optional string id
  2: optional string name
  3: optional i16 maximumInstances
  4: optional i16 requiredPlayerLevel
  5: optional TETokenBehaviour behaviour
  6: optional map<assets.TEAssetType, string> assetsMap
  7: optional map<string, string> localizationKeysMap
  8: optional i32 quantityCap
  9: optional bool hideAmount
}

struct TListTokenResponse {
  1: optional list<TToken> tokenList
}

struct TPotion {
  1: optional string id
  2: optional string name
  3: optional i16 maximumInstances
  4: optional i16 requiredPlayerLevel
  5: optional i32 experiencePoints  // for the character it is used on
  6: optional map<assets.TEAssetType, string> assetsMap
  7: optional map<string, string> localizationKeysMap
  8: optional i32 quantityCap
  9: optional bool hideAmount
}

struct TListPotionResponse {
  1: optional list<TPotion> potionList
}

struct TCurrency {
  1: optional string id
  2: optional string name
  3: optional i16 maximumInstances
  4: optional i16 requiredPlayerLevel
  5: optional TECurrencyBehaviour currencyBehaviour
  6: optional map<assets.TEAssetType, string> assetsMap
  7: optional map<string, string> localizationKeysMap
  8: optional i32 quantityCap
  9: optional bool hideAmount
}

struct TListCurrencyResponse {
  1: optional list<TCurrency> currencyList
}

// The tags of the characters for which a material is intended.
struct TCharacterUpgradeInfo {
  1: optional list<string> archetypeList
  2: optional list<string> familyList
  3: optional list<string> raceList
  4: optional list<item_common.TEItemRarityQualifier> rarityList
  5: optional list<string> regionList
  6: optional list<string> themeList
}

struct TMaterial {
  1: optional string id
  2: optional string name
  3: optional i16 maximumInstances
  4: optional i16 requiredPlayerLevel
  5: optional item_common.TEItemRarityQualifier resourceQualifier
  6: optional list<string> relatedRegionList  // only the first one is used
  7: optional map<assets.TEAssetType, string> assetsMap
  8: optional map<string, string> localizationKeysMap
  9: optional i32 quantityCap
  10: optional bool hideAmount
  11: optional TCharacterUpgradeInfo characterUpgradeInfo
}

struct TListMaterialResponse {
  1: optional list<TMaterial> materialList
}

// An item that is collected to unlock a character.
struct TCharacterPiece {
  1: optional string id
  2: optional string name
  3: optional i16 maximumInstances
  4: optional i16 requiredPlayerLevel
  5: optional item_common.TEItemRarityQualifier resourceQualifier
  6: optional list<string> relatedRegionList
  7: optional string characterId
  8: optional map<assets.TEAssetType, string> assetsMap
  9: optional i32 quantityCap
  10: optional bool hideAmount
}

struct TListCharacterPieceResponse {
  1: optional list<TCharacterPiece> characterPieceList
}
