// The log that the server keeps of every purchase.
namespace * quib.protocol.purchase_log

include "item_drops.thrift"
include "item_references.thrift"

enum TEStorePurchaseLogState {
  REQUESTED = 0,
  CONFIRMED = 1,
  FAILED = 2,
  DELIVERED = 3,
  CLAIMED = 4,
}

enum TEExternalStoreType {
  AMAZON_APP_STORE = 0,
  APPLE_APP_STORE = 1,
  GOOGLE_APP_STORE = 2,
  XSOLLA_APP_STORE = 3,
}

struct TStorePurchaseTransactionLogItems {
  1: optional list<item_references.TQuantifiedGameItemReference> purchasedItems
  2: optional list<item_drops.TItemDrop> rewardedItems
}

// A purchase with real money.
struct TStorePurchaseTransactionLog {
  1: optional string id  // the request that finishes the purchase quotes it
  2: optional string productIdentifier
  3: optional TEStorePurchaseLogState storePurchaseLogState
  4: optional TStorePurchaseTransactionLogItems storePurchaseTransactionLogItems
  5: optional TEExternalStoreType externalStoreType
  6: optional string eventId  // the offer that sold it, as in TStoreProductInfo
}

struct TStorePurchaseConversionLogItems {
  1: optional list<item_references.TQuantifiedGameItemReference> paymentItems
  2: optional list<item_references.TQuantifiedGameItemReference> purchasedItems
  3: optional list<item_drops.TItemDrop> rewardedItems
}

// A purchase with game items.
struct TStorePurchaseConversionLog {
  1: optional string id
  2: optional string productIdentifier
  3: optional TEStorePurchaseLogState storePurchaseLogState
  4: optional TStorePurchaseConversionLogItems storePurchaseConversionLogItems
}
