// Gadgets that characters wear: rarities, sets and the items that drop. Stats are kinds of stat boost, their values
// ten-thousandths; curves go by gadget level.
namespace * quib.protocol.gadgets

include "assets.thrift"
include "item_references.thrift"

struct TGadgetStatProgression {
  1: optional i32 initialMinValue
  2: optional i32 initialMaxValue
  3: optional i32 increaseMinValue  // for each upgrade
  4: optional i32 increaseMaxValue
}

struct TGadgetRarity {
  1: optional string identifier
  2: optional string name
  3: optional i32 maxLevel
  4: optional i32 maxSubStats
  5: optional i32 subStatUpgradeInterval  // levels from one new sub-stat to the next
  6: optional map<i32, TGadgetStatProgression> allowedPrimaryStat
  7: optional map<i32, TGadgetStatProgression> allowedSubStat
  8: optional item_references.TQuantifiedGameItemReferenceCurve levelUpCurve  // by the level to be reached
  9: optional item_references.TQuantifiedGameItemReferenceCurve dustConversionCurve  // what recycling yields
  10: optional item_references.TQuantifiedGameItemReferenceCurve unequipCostCurve
  11: optional map<assets.TEAssetType, string> assetMap
  12: optional map<string, string> localizationKeyMap
  13: optional bool needsDustConversionConfirmation
  14: optional i32 rarityRank
  15: optional i32 initialSubStats
}

// The bonus for wearing enough gadgets of a set.
struct TGadgetSetEffect {
  1: optional i32 requiredGadgetCount
  2: optional list<string> skills
  3: optional map<i32, i32> stats
  4: optional string restrictedSkillItemGroup  // if any, only its characters get the skills; all get the stats
  5: optional string restrictedSkillLoc
}

struct TGadgetSet {
  1: optional string identifier
  2: optional string name
  3: optional list<TGadgetSetEffect> gadgetEffectList
  4: optional map<assets.TEAssetType, string> assetMap
  5: optional map<string, string> localizationKeyMap
  6: optional string baseSetId  // this one's gadgets also count for that set; empty: a base set itself
}

// The catalogue item of all gadgets of a rarity and set.
struct TGadgetDrop {
  1: optional string identifier
  2: optional string name
  3: optional string rarityId
  4: optional string setId
}
