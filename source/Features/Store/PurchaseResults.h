#pragma once

#include "source/Common/Util/SharedGuard.h"
#include "source/Features/Store/Purchase.h"
#include "source/Game/Catalogue/Models/GIExternalPriceReferences.h"
#include "source/Game/Catalogue/Models/GIItemDropEntity.h"

namespace Quib {

namespace Client {
struct ErrorResponse;
enum class TECustomErrorType : int32_t;
enum class TEPurchaseProductResultCode : int32_t;
enum class TEStorePurchaseLogState : int32_t;
}  // namespace Client
class PlayerItemCrate;

ENUM(EPurchaseProductResultCode, Success = 0, ErrorCreatingStorePurchaseConversionLog = 1,
     ErrorCreatingStorePurchaseTransactionLog = 2, ErrorExecutingConversionErrorConsuming = 3,
     ErrorExecutingConversionErrorRewarding = 4, ErrorExecutingConversionNotEnoughItems = 5,
     ErrorGivingPurchasedItems = 6, ErrorInvalidExternalPriceReference = 7, ErrorInvalidExternalPurchaseReceipt = 8,
     ErrorInvalidExternalPurchaseReceiptProduct = 9, ErrorInvalidStorePurchaseLogState = 10,
     ErrorInvalidStorePurchaseLogType = 11, ErrorRetrievingExternalPriceReferences = 12, ErrorRetrievingProduct = 13,
     ErrorRetrievingStorePurchaseLog = 14, ErrorUpdatingStorePurchaseLog = 15, ErrorRetrievingProductIdentifier = 16,
     ErrorExecutingConversionErrorLimitExceeded = 17, ErrorRetrievingContextualOffer = 18, Unknown = 19,
     ErrorRetrievingPaymentItemList = 20, ErrorIncrementingPurchaseCounter = 21, ErrorUnknownRequestType = 22,
     ErrorUnlockingBattlePassPremium = 23, ErrorCreatingTransactionToken = 24);

struct EPurchaseProductResultCodeUtils {
  static EPurchaseProductResultCode From(Client::TEPurchaseProductResultCode code);
  static std::string GetErrorMessageKey(EPurchaseProductResultCode code);  // "": the code means success
};

// How far the server has processed a purchase.
ENUM(EStorePurchaseLogState, Confirmed = 0, Delivered = 1, Failed = 2, Requested = 3);

struct EStorePurchaseLogStateUtils {
  static std::optional<EStorePurchaseLogState> From(Client::TEStorePurchaseLogState state);  // none: unknown
};

// The server's result of a purchase, or of the start or the end of one that is paid with money.
struct PurchaseProductResult {
  bool Success = false;
  EPurchaseProductResultCode Code = EPurchaseProductResultCode::Unknown;
  int32_t GenericCode = 0;  // the code of a failed request, such as its HTTP status; 0: see Code
  Client::TECustomErrorType CustomError = {};
  std::string LogId;  // the id of the purchase in the server's log
  std::optional<EStorePurchaseLogState> State;
  GIItemDropEntity::List RequestItemDrops;
  bool IsSettled = false;  // the app store may forget the payment: the goods were given, or never will be

  PurchaseProductResult() = default;
  explicit PurchaseProductResult(const Client::ErrorResponse& error);
};

// Why the app store hasn't taken the money. The names are parts of texts' keys.
ENUM(EPurchaseFailureReason, PurchasingUnavailable = 0, ExistingPurchasePending = 1, ProductUnavailable = 2,
     SignatureInvalid = 3, UserCancelled = 4, PaymentDeclined = 5, DuplicateTransaction = 6, Unknown = 7);

// What the app store says of a payment.
struct MobilePurchase {
  EExternalStoreType StoreType = EExternalStoreType::GoogleAppStore;
  bool Success = false;
  std::string Sku;
  std::string Receipt;      // secret: must not be logged
  std::string Transaction;  // the id by which the payment is confirmed
  std::string CurrencyCode;
  double LocalizedPrice = 0;
  bool PurchaseDeferred = false;  // someone else still has to approve the payment: no money has been taken
  std::optional<EPurchaseFailureReason> FailureReason;
  std::string ErrorCode = {}, ErrorMessage = {};  // of a failure, in the app store's own words

  bool UserCancelled() const { return FailureReason == EPurchaseFailureReason::UserCancelled; }
};

// The steps of a purchase with real money. A step that wasn't reached is empty.
struct PurchaseTransactionResult {
  Quib::Purchase Purchase;
  std::optional<PurchaseProductResult> ServiceResult;  // the server's response when the purchase began
  std::optional<MobilePurchase> MobilePurchaseResult;
  std::optional<PurchaseProductResult> ServiceFinishResult;
  SharedGuard Lock;  // locks the screen until the purchase has ended

  bool Success() const { return ServiceFinishResult && ServiceFinishResult->Success; }
};

}  // namespace Quib
