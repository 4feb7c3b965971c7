// Gadgets, which characters wear: rarities, sets, and the items dropped. Stats are given by type of stat boost, with
// values in ten-thousandths; curves are indexed by gadget level.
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
  5: optional i32 subStatUpgradeInterval  // number of levels between two new sub-stats
  6: optional map<i32, TGadgetStatProgression> allowedPrimaryStat
  7: optional map<i32, TGadgetStatProgression> allowedSubStat
  8: optional item_references.TQuantifiedGameItemReferenceCurve levelUpCurve  // by target level
  9: optional item_references.TQuantifiedGameItemReferenceCurve dustConversionCurve  // the items gained by recycling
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
  // If set, only its characters get the skills; all characters get the stats.
  4: optional string restrictedSkillItemGroup
  5: optional string restrictedSkillLoc
}

struct TGadgetSet {
  1: optional string identifier
  2: optional string name
  3: optional list<TGadgetSetEffect> gadgetEffectList
  4: optional map<assets.TEAssetType, string> assetMap
  5: optional map<string, string> localizationKeyMap
  6: optional string baseSetId  // gadgets of this set also count for that set; empty: this is a base set
}

// The catalogue item of all gadgets of a rarity and set.
struct TGadgetDrop {
  1: optional string identifier
  2: optional string name
  3: optional string rarityId
  4: optional string setId
}
