// Amounts and prices in catalogue items, and items that are replaced for certain characters.
namespace * quib.protocol.item_references

include "assets.thrift"

struct TQuantifiedGameItemReference {
  1: optional string itemIdentifier
  2: optional i32 itemAmount
  3: optional bool ignoreQuantityCap  // may exceed the maximum that a player can own
}

// A price that changes with each step. The record that contains the curve defines what a step is (a purchase, a level,
// a revival) and what a missing step costs. The client shows only the first item of a step, except for gadget levels.
struct TQuantifiedGameItemReferenceCurve {
  1: optional map<i32, list<TQuantifiedGameItemReference>> paymentItems
}

struct TGenericItemOverride {
  1: optional string overrideItemReference
  2: optional list<string> applicableToReferences  // characters
}

// Represents the item of the first override that lists the character, or else the default item.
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
