// Price tiers of the app stores, and counters for prices that rise with each purchase.
namespace * quib.protocol.prices

include "purchase_log.thrift"

struct TSkuLabelAndUsdAmount {
  1: optional string skuLabel  // the product's name at the app store
  2: optional i32 usdAmount  // US cents
}

// A price tier.
struct TExternalPriceReferences {
  1: optional string id
  2: optional string name
  3: optional map<purchase_log.TEExternalStoreType, TSkuLabelAndUsdAmount> externalPriceReferencesMap
}

struct TListExternalPriceReferencesResponse {
  1: optional list<TExternalPriceReferences> externalPriceReferencesList
}

// The number of times the player has bought a conversion product.
struct TPlayerCounterPlayerPayment {
  1: optional string id
  2: optional string itemId  // the product
  3: optional i32 quantity
  4: optional string clientData
  5: optional i64 zeroValue  // the value at the last reset
  6: optional i64 value
  7: optional i64 counterNextReset  // server time in milliseconds; 0 or less: never
}

struct TListPlayerCounterPlayerPaymentResponse {
  1: optional list<TPlayerCounterPlayerPayment> playerCounterPlayerPaymentList
}
