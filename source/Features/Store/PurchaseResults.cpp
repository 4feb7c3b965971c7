#include "source/Features/Store/PurchaseResults.h"

#include "client/ServiceResponse.h"
#include "engine/core/Log.h"
#include "protocol/envelope.h"
#include "protocol/money_purchases.h"
#include "protocol/purchase_log.h"

namespace Quib {

using Client::TEPurchaseProductResultCode;
using Code = EPurchaseProductResultCode;

// The index is the number that the server uses.
struct ResultCode {
  EPurchaseProductResultCode Code;
  const char* Text;
};
static constexpr ResultCode _codes[] = {
    {Code::Success, ""},
    {Code::ErrorRetrievingProduct, "store_error_retrieving_product"},
    {Code::ErrorExecutingConversionNotEnoughItems, "store_error_not_enough_items"},
    {Code::ErrorExecutingConversionErrorConsuming, "store_error_consuming"},
    {Code::ErrorGivingPurchasedItems, "store_error_giving_items"},
    {Code::ErrorExecutingConversionErrorRewarding, "store_error_rewarding"},
    {Code::ErrorRetrievingStorePurchaseLog, "store_error_retrieving_log"},
    {Code::ErrorInvalidStorePurchaseLogState, "store_error_invalid_log_state"},
    {Code::ErrorInvalidExternalPurchaseReceipt, "store_error_invalid_receipt"},
    {Code::ErrorRetrievingExternalPriceReferences, "store_error_retrieving_prices"},
    {Code::ErrorInvalidExternalPurchaseReceiptProduct, "store_error_invalid_receipt_product"},
    {Code::ErrorCreatingStorePurchaseTransactionLog, "store_error_creating_transaction_log"},
    {Code::ErrorCreatingStorePurchaseConversionLog, "store_error_creating_purchase_log"},
    {Code::ErrorInvalidStorePurchaseLogType, "store_error_invalid_log_type"},
    {Code::ErrorInvalidExternalPriceReference, "store_error_invalid_price"},
    {Code::ErrorUpdatingStorePurchaseLog, "store_error_updating_log"},
    {Code::ErrorRetrievingPaymentItemList, "store_error_retrieving_payment_item_list"},
    {Code::ErrorIncrementingPurchaseCounter, "store_error_incrementing_purchase_counter"},
    {Code::ErrorRetrievingProductIdentifier, "store_error_retrieving_product_identifier"},
    {Code::ErrorUnknownRequestType, "store_error_unknown_request_type"},
    {Code::ErrorExecutingConversionErrorLimitExceeded, "store_error_executing_conversion_limit_exceeded"},
    {Code::ErrorRetrievingContextualOffer, "store_error_retrieving_contextual_offer"},
    {Code::ErrorUnlockingBattlePassPremium, "store_error_unlocking_battle_pass_premium"},
    {Code::ErrorCreatingTransactionToken, "store_error_creating_transaction_token"},
};

Code EPurchaseProductResultCodeUtils::From(TEPurchaseProductResultCode code) {
  if (size_t(code) < std::size(_codes)) return _codes[size_t(code)].Code;
  Engine::Log::Error("Couldn't cast TEPurchaseProductResultCode to EPurchaseProductResultCode. Code: " +
                     std::to_string(int32_t(code)));
  return Code::Unknown;
}

std::string EPurchaseProductResultCodeUtils::GetErrorMessageKey(Code code) {
  if (code == Code::Unknown) return "store_unknown_error";
  auto found = std::ranges::find(_codes, code, &ResultCode::Code);
  if (found == std::end(_codes)) throw Engine::ArgumentError("code");
  return found->Text;
}

// An unknown state doesn't count as a failure: the player may have received the goods.
std::optional<EStorePurchaseLogState> EStorePurchaseLogStateUtils::From(Client::TEStorePurchaseLogState state) {
  using enum EStorePurchaseLogState;
  static constexpr EStorePurchaseLogState states[] = {Requested, Confirmed, Failed, Delivered};  // by its numbers
  if (size_t(state) < std::size(states)) return states[size_t(state)];
  Engine::Log::Error("Couldn't convert TEStorePurchaseLogState to EStorePurchaseLogState. Code " +
                     std::to_string(int32_t(state)));
  return std::nullopt;
}

PurchaseProductResult::PurchaseProductResult(const Client::ErrorResponse& error) : GenericCode(error.Code) {
  if (error.IsRefusal()) CustomError = error.customError->Type;
}

}  // namespace Quib
