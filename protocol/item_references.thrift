// Amounts and prices in catalogue items, and items that stand for another one per character.
namespace * quib.protocol.item_references

include "assets.thrift"

struct TQuantifiedGameItemReference {
  1: optional string itemIdentifier
  2: optional i32 itemAmount
  3: optional bool ignoreQuantityCap  // granted beyond what a player may hold of it
}

// A price that changes with each step. What a step is (a purchase, a level, a revival) and what a missing one costs is
// up to the record that holds the curve. Only for gadgets' levels does the player read more than a step's first item.
struct TQuantifiedGameItemReferenceCurve {
  1: optional map<i32, list<TQuantifiedGameItemReference>> paymentItems
}

struct TGenericItemOverride {
  1: optional string overrideItemReference
  2: optional list<string> applicableToReferences  // characters
}

// Stands for the item of the first override that lists the character, else for the default one.
struct TGenericItem {
  1: optional string id
  2: optional string name
  3: optional i16 maximumInstances
  4: optional i16 requiredPlayerLevel
  5: optional string defaultItemReference
  6: optional list<TGenericItemOverride> genericItemOverrideList
  7: optional map<assets.TEAssetType, string> assetsMap
  8: optional map<string, string> localizationKeysMap  // by role: "TITLE", "DESCRIPTION"
}

struct TListGenericItemResponse {
  1: optional list<TGenericItem> genericItemList
}
