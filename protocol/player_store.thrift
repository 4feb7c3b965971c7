// The player's stores, each a tab of the shop with the offers that it has now.
namespace * quib.protocol.player_store

include "assets.thrift"
include "model_references.thrift"

enum TEStoreIdentifier {
  NONE = 0,
  CRATE = 1,
  GEM = 2,
  GOLD = 3,
  TICKET = 4,
  BUILDING = 5,
  TOON = 6,
  SPECIAL_OFFER = 7,
  GENERIC_STORE1 = 8,
  GENERIC_STORE2 = 9,
  GENERIC_STORE3 = 10,
  GENERIC_STORE4 = 11,
  GENERIC_STORE5 = 12,
  GENERIC_STORE6 = 13,
  GENERIC_STORE7 = 14,
  GENERIC_STORE8 = 15,
  GENERIC_STORE9 = 16,
  GENERIC_STORE10 = 17,
  POTION = 18,
  OFFERWALL = 19,
  LEAGUE = 20,
  ALLIANCE_WAR = 21,
  PROMOTION_GACHA = 22,
  PROMOTION_ROTATION = 23,
  HIDDEN_STORE = 24,
}

// The decoration of a store's tab.
enum TEStoreBanner {
  NONE = 0,
  RIBBON = 1,
  TIMER = 2,
}

struct TStoreProductInfo {
  1: optional string eventId  // id of the offer, used by purchases, ads, the battle pass and links
  2: optional string productId  // id in the catalogue
  3: optional i32 weight  // the lowest value comes first
  4: optional i64 playerCounterValue  // times bought
}

struct TPlayerStore {
  1: optional string id
  2: optional string itemId
  3: optional i32 quantity
  4: optional string clientData
  // The appearance of the products. Only products in the first group are shown.
  5: optional list<model_references.TPrioritizedModelReferenceGroup> productReferenceGroupList
  6: optional map<assets.TEAssetType, string> assetsMap
  7: optional i32 priority  // of the tab, ascending
  8: optional TEStoreIdentifier storeIdentifier
  9: optional string storeLocalizedName  // a localization key
  10: optional string backgroundColor  // of the ribbon: "#" or "0x" and hexadecimal digits
  11: optional TEStoreBanner storeBanner
  12: optional string ribbonText  // a localization key
  13: optional map<string, string> localizationKeysMap
  14: optional list<TStoreProductInfo> storeProductInfoList
  15: optional bool cardRedesignAbTest  // false: the older cards
}

struct TListPlayerStoreResponse {
  1: optional list<TPlayerStore> playerStoreList
}
