// How characters are promoted: what duplicates turn into, and the store whose offers rotate.
// A promotion level runs from 1 to 7.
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

// Replaces the default rates for promotions that come from certain products.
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
  4: optional bool canRefresh  // the player may pay for new offers before the period ends
  5: optional map<i32, i32> refreshStoreScalingCost  // price of the 1st, 2nd… refresh in a period; the last holds for all later ones
  6: optional string refreshMaterial  // what a refresh is paid with
  7: optional i32 maxPurchasePerOffer  // the client allows one, whatever this says
  8: optional map<i32, item_drops.TItemDrop> offerCostPerLevel
  9: optional TPromotionStore promotionStore
}
