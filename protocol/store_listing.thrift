// The products of a store, a receipt with several purchases, and the number of purchases of contextual offers.
namespace * quib.protocol.store_listing

include "model_references.thrift"
include "money_purchases.thrift"

enum TEGetStoreProductsResultCode {
  SUCCESS = 0,
  ERROR_INVALID_STORE = 1,
}

struct TGetStoreProductsRequest {
  1: optional string storeId
}

struct TGetStoreProductsResult {
  1: optional TEGetStoreProductsResultCode code
  2: optional list<model_references.TPrioritizedModelReferenceGroup> productsList
}

struct TGetStoreProductsResponse {
  1: optional TGetStoreProductsResult result
}

struct TProcessStoreReceiptRequest {
  1: optional string externalStoreReceipt (secret = "true")
  2: optional string storeVersion  // a text here, a number in the requests that finish a purchase
  3: optional i32 usdAmount  // US cents
  4: optional i32 localCurrencyAmount  // the local price times 100
  5: optional string localCurrencyName  // ISO code
}

struct TProcessStoreReceiptResponse {
  1: optional bool partialProcessing
  // One for each purchase in the receipt.
  2: optional list<money_purchases.TPurchaseTransactionProductResult> purchaseProductResults
}

struct TGetContextualOfferPaymentCountersRequest {
  1: optional list<string> contextualOffersList  // ids of the in-app messages that make the offers
}

struct TGetContextualOfferPaymentCountersResponse {
  1: optional map<string, i64> contextualOffersPaymentCountersValueMap  // offer id → times bought
  2: optional set<string> missingOffers  // requested, but without a counter
}
