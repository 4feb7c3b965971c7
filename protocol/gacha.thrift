// Prize wheels, and which of them the player is offered.
namespace * quib.protocol.gacha

include "assets.thrift"
include "model_references.thrift"

enum TEGachaWedgeType {
  COMMON_WEDGE = 0,
  JACKPOT_WEDGE = 1,
}

struct TGachaWedge {
  1: optional string label
  2: optional TEGachaWedgeType type
  3: optional list<string> nodeIds
  4: optional map<assets.TEAssetType, string> assetsMap  // an entry of type TAZO marks a character
  5: optional map<string, string> localizationKeysMap
}

struct TMultiSpinButton {
  1: optional i16 buttonIndex
  2: optional string recipe  // a TOpenGachaRecipe; its first ingredient is the price
  3: optional i16 amountOfSpins
  4: optional map<string, string> ribbonText  // a localization key under "RIBBON_TEXT"
  5: optional bool buttonPromoColor
  6: optional map<assets.TEAssetType, string> ingredientAssetOverride  // ICON replaces that of the price
  7: optional bool isAdButton  // paid for by watching an advertisement
}

struct TGacha {
  1: optional string id
  2: optional string name
  3: optional i16 maximumInstances
  4: optional i16 requiredPlayerLevel
  5: optional string regionId
  6: optional list<TGachaWedge> gachaWedges  // in their order around the wheel
  7: optional string rewardReference
  8: optional map<assets.TEAssetType, string> assetsMap
  9: optional string hashReference  // its rewards
  10: optional map<string, string> localizationKeysMap  // by role: "TITLE"
  11: optional list<TMultiSpinButton> buttons  // empty: one button for a single spin
  12: optional bool isAdsAllowed
}

struct TListGachaResponse {
  1: optional list<TGacha> gachaList
}

struct TGachaPrioritization {
  1: optional string id
  2: optional string name
  3: optional list<model_references.TPrioritizedModelReferenceGroup> gachaReferenceGroupList
  4: optional map<assets.TEAssetType, string> assetsMap
  5: optional map<string, string> localizationKeysMap
}

struct TListGachaPrioritizationResponse {
  1: optional list<TGachaPrioritization> gachaPrioritizationList
}

// The wheels this player is offered. Each reference needs the assets GACHA_WHEEL, GACHA_BUTTON_IMAGE and
// GACHA_IS_REGIONAL_BOOL, or its wheel isn't shown.
struct TPlayerGachaPrioritization {
  1: optional string id
  2: optional string configId
  3: optional list<model_references.TPrioritizedModelReferenceGroup> gachaReferenceGroupList
}

struct TListPlayerGachaPrioritizationResponse {
  1: optional list<TPlayerGachaPrioritization> playerGachaPrioritizationList
}
