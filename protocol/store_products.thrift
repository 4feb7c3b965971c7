// The store's products, as listed in the catalogue.
namespace * quib.protocol.store_products

include "assets.thrift"
include "item_references.thrift"

// Sold for real money through the device's app store.
struct TTransactionProduct {
  1: optional string id
  2: optional string name
  3: optional i16 maximumInstances
  4: optional i16 requiredPlayerLevel
  5: optional list<item_references.TQuantifiedGameItemReference> purchasedItems
  6: optional string rewardReference
  7: optional string priceReference  // id of a TExternalPriceReferences
  8: optional map<assets.TEAssetType, string> assetsMap
  9: optional string productTitle
  10: optional string productDescription
  11: optional string productBackgroundColor
  12: optional string iconUrl  // takes precedence over the ICON asset
  13: optional bool isBadged
  14: optional bool specialReveal
  15: optional string hashReference  // the reward table behind the purchase
  16: optional map<string, string> localizationKeysMap  // by purpose: "TITLE", "DESCRIPTION", "INFORMATION_BUTTON"
  18: optional string originalPriceReference  // shown crossed out; empty: none
  19: optional bool needsFastSegmentation  // a purchase changes the login calendars at once
}

// Paid with game items, or given for watching a video.
struct TConversionProduct {
  1: optional string id
  2: optional string name
  3: optional i16 maximumInstances
  4: optional i16 requiredPlayerLevel
  5: optional list<item_references.TQuantifiedGameItemReference> paymentItems  // the game doesn't read it
  // The price of the 1st, 2nd… purchase. The last one applies to all further ones; a missing one in between means free.
  6: optional item_references.TQuantifiedGameItemReferenceCurve paymentItemsCurve
  7: optional list<item_references.TQuantifiedGameItemReference> purchasedItems
  8: optional string rewardReference
  9: optional map<assets.TEAssetType, string> assetsMap
  10: optional string productTitle
  11: optional string productDescription
  12: optional string productBackgroundColor
  13: optional string iconUrl
  14: optional bool isBadged
  15: optional bool specialReveal
  16: optional string hashReference
  17: optional map<string, string> localizationKeysMap
  18: optional bool needsFastSegmentation
  19: optional bool allowAds  // a rewarded video pays for it
}

// A card that opens the offer wall.
struct TAdvertisingProduct {
  1: optional string id
  2: optional string name
  3: optional i16 maximumInstances
  4: optional i16 requiredPlayerLevel
  5: optional map<assets.TEAssetType, string> assetsMap
  6: optional string productTitle
  7: optional string productDescription
  8: optional string productBackgroundColor
  9: optional string iconUrl
  10: optional bool specialReveal
  11: optional map<string, string> localizationKeysMap
}

struct TListTransactionProductResponse {
  1: optional list<TTransactionProduct> transactionProductList
}

struct TListConversionProductResponse {
  1: optional list<TConversionProduct> conversionProductList
}

struct TListAdvertisingProductResponse {
  1: optional list<TAdvertisingProduct> advertisingProductList
}
