// Purchases with real money: started here, paid at the app store, finished here with its receipt.
namespace * quib.protocol.money_purchases

include "purchase_log.thrift"

// Used by all types of purchases.
enum TEPurchaseProductResultCode {
  SUCCESS = 0,
  ERROR_RETRIEVING_PRODUCT = 1,
  ERROR_EXECUTING_CONVERSION_NOT_ENOUGH_ITEMS = 2,
  ERROR_EXECUTING_CONVERSION_ERROR_CONSUMING = 3,
  ERROR_GIVING_PURCHASED_ITEMS = 4,
  ERROR_EXECUTING_CONVERSION_ERROR_REWARDING = 5,
  ERROR_RETRIEVING_STORE_PURCHASE_LOG = 6,
  ERROR_INVALID_STORE_PURCHASE_LOG_STATE = 7,
  ERROR_INVALID_EXTERNAL_PURCHASE_RECEIPT = 8,
  ERROR_RETRIEVING_EXTERNAL_PRICE_REFERENCES = 9,
  ERROR_INVALID_EXTERNAL_PURCHASE_RECEIPT_PRODUCT = 10,
  ERROR_CREATING_STORE_PURCHASE_TRANSACTION_LOG = 11,
  ERROR_CREATING_STORE_PURCHASE_CONVERSION_LOG = 12,
  ERROR_INVALID_STORE_PURCHASE_LOG_TYPE = 13,
  ERROR_INVALID_EXTERNAL_PRICE_REFERENCE = 14,
  ERROR_UPDATING_STORE_PURCHASE_LOG = 15,
  ERROR_RETRIEVING_PAYMENT_ITEM_LIST = 16,
  ERROR_INCREMENTING_PURCHASE_COUNTER = 17,
  ERROR_RETRIEVING_PRODUCT_IDENTIFIER = 18,
  ERROR_UNKNOWN_REQUEST_TYPE = 19,
  ERROR_EXECUTING_CONVERSION_ERROR_LIMIT_EXCEEDED = 20,
  ERROR_RETRIEVING_CONTEXTUAL_OFFER = 21,
  ERROR_UNLOCKING_BATTLE_PASS_PREMIUM = 22,
  ERROR_CREATING_TRANSACTION_TOKEN = 23,
  ERROR_VALIDATING_PROMO_CODE = 24,
  ERROR_PURCHASE_ALREADY_IN_PROGRESS = 25,
}

struct TPurchaseTransactionProductResult {
  1: optional TEPurchaseProductResultCode code
  2: optional purchase_log.TStorePurchaseTransactionLog storePurchaseTransactionLog
}

struct TStartPurchaseTransactionProductRequest {
  1: optional string transactionProductId
}

struct TStartPurchaseTransactionProductByOfferRequest {
  1: optional string storeOfferId  // eventId of the offer's TStoreProductInfo
}

struct TStartPurchaseTransactionProductByContextualRequest {
  1: optional string contextualOfferId  // id of the in-app message that contains the offer
}

struct TStartPurchaseTransactionProductResponse {
  1: optional TPurchaseTransactionProductResult result  // always set; an empty one means success
}

struct TFinishPurchaseTransactionProductRequest {
  1: optional string storePurchaseTransactionLogId
  2: optional string externalStoreReceipt (secret = "true")
  3: optional string storeId  // the player's store, or "contextual-offer"
  4: optional i32 storeVersion  // always 0
  5: optional i32 usdAmount  // US cents
  6: optional i32 localCurrencyAmount  // the local price times 100, rounded down
  7: optional string localCurrencyName  // ISO code
  8: optional bool purchasedFromInterstitial
}

// For a payment that arrives when no purchase is running, such as one from an earlier run of the game.
struct TFinishPurchaseTransactionProductWithSkuRequest {
  1: optional string productSku  // if several products have it, the one whose purchase was started last
  2: optional string externalStoreReceipt (secret = "true")
  3: optional string storeId  // always "pending"
  4: optional i32 storeVersion  // always 0
  5: optional i32 usdAmount  // US cents
  6: optional i32 localCurrencyAmount  // the local price times 100, rounded down
  7: optional string localCurrencyName  // ISO code
}

struct TFinishPurchaseTransactionProductResponse {
  1: optional TPurchaseTransactionProductResult result  // always set; an empty one means success
}

struct TGetStorePurchaseTransactionLogRequest {
  1: optional string storePurchaseTransactionLogId
}

struct TGetStorePurchaseTransactionLogResponse {
  1: optional TPurchaseTransactionProductResult result
}

// The next three buy through the web shop.
struct TStartXSollaTransactionByOfferRequest {
  1: optional string storeOfferId
  2: optional string countryCode
}

struct TStartXSollaTransactionByContextualRequest {
  1: optional string contextualOfferId
  2: optional string countryCode
}

struct TStartXSollaTransactionResponse {
  1: optional TEPurchaseProductResultCode code
  2: optional string trasactionToken (secret = "true")
  3: optional i64 orderId
}
