// The configuration of promotions: the value of duplicates, and the store with rotating offers. Promotion levels are 1
// to 7.
namespace * quib.protocol.promotion_config

include "assets.thrift"
include "item_drops.thrift"
include "item_references.thrift"
include "player_store.thrift"

struct TPromotionLevelLocalizationKeys {
  1: optional string genericTitle  // when no character is named
  2: optional string genericDescription
  3: optional string specificTitle
  4: optional string specificDescripton
}

// Replaces the default rates for promotions from certain products.
struct TContextualDuplicationPromotionRate {
  1: optional map<i32, item_references.TQuantifiedGameItemReference> defaultDuplicationRate  // by promotion level
  2: optional list<string> affectedProducts
}

struct TCharacterPromotionConfig {
  1: optional string id
  2: optional string name
  3: optional map<i32, TPromotionLevelLocalizationKeys> promotionLevelLocalizationKeys
  4: optional map<i32, item_references.TQuantifiedGameItemReference> storeDuplicationRate  // by promotion level, for the rotating store
  5: optional map<i32, item_references.TQuantifiedGameItemReference> defaultDuplicationRate  // by promotion level
  6: optional list<TContextualDuplicationPromotionRate> contextualDuplicationPromotionRates
}

// The tab that shows the rotating offers.
struct TPromotionStore {
  1: optional string id
  2: optional i32 priority  // of the tab, ascending
  3: optional map<string, string> localizationKeysMap
  4: optional map<assets.TEAssetType, string> assetsMap
  5: optional string backgroundColor  // "#" or "0x" and hexadecimal digits
  6: optional string ribbonText  // a localization key
  7: optional string storeLocalizedName  // a localization key
  8: optional player_store.TEStoreIdentifier storeIdentifier
  9: optional player_store.TEStoreBanner storeBanner
}

struct TPromotionStoreConfig {
  1: optional string id
  2: optional string name
  3: optional i64 periodDuration
  4: optional bool canRefresh  // the player can pay for new offers before the period ends
  // Price of the 1st, 2nd… refresh in a period; the last one applies to all further ones.
  5: optional map<i32, i32> refreshStoreScalingCost
  6: optional string refreshMaterial  // the item with which a refresh is paid
  7: optional i32 maxPurchasePerOffer  // the client always allows only one
  8: optional map<i32, item_drops.TItemDrop> offerCostPerLevel
  9: optional TPromotionStore promotionStore
}
