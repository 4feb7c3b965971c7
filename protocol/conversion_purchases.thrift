// Purchases paid with game items, one request for each.
namespace * quib.protocol.conversion_purchases

include "money_purchases.thrift"
include "purchase_log.thrift"

struct TPurchaseConversionProductRequest {
  1: optional string conversionProductId
  2: optional i16 multiplier = 1  // units bought at once
}

struct TPurchaseConversionProductByOfferRequest {
  1: optional string storeOfferId  // eventId of the offer's TStoreProductInfo
  2: optional i16 multiplier = 1
}

struct TPurchaseConversionProductByContextualRequest {
  1: optional string contextualOfferId  // id of the in-app message that contains the offer
  2: optional i16 multiplier = 1
}

struct TPurchaseConversionProductByPromoCodeRequest {
  1: optional string storeOfferId
  2: optional string promoCode (secret = "true")
}

struct TPurchaseConversionProductResult {
  1: optional money_purchases.TEPurchaseProductResultCode code
  2: optional purchase_log.TStorePurchaseConversionLog storePurchaseConversionLog
}

struct TPurchaseConversionProductResponse {
  1: optional TPurchaseConversionProductResult result  // always set; an empty one means success
}

struct TGetStorePurchaseConversionLogRequest {
  1: optional string storePurchaseConversionLogId
}

struct TGetStorePurchaseConversionLogResponse {
  1: optional TPurchaseConversionProductResult result
}
