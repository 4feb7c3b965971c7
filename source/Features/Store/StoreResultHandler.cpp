#include "source/Features/Store/StoreResultHandler.h"

#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Errors/ServiceErrorFactory.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Features/Store/StoreMessages.h"
#include "source/Game/Inventory/InventoryMessages.h"

namespace Quib {

using Morvent::MessageRouter;

static void Notify(EErrorBehaviour behaviour, EErrorSeverity severity, ReservedErrorCodes code, std::string message) {
  ErrorNotificationMessage error;
  error.Severity = severity;
  error.Behaviour = behaviour;
  error.Code = int32_t(code);
  error.Message = std::move(message);
  error.ReturnToCityBuilder = false;
  MessageRouter::RaiseMessage(error);
}

// Returns true if the purchase has failed and the player knows.
static bool NotifyServiceResult(const std::optional<PurchaseProductResult>& result) {
  using enum ReservedErrorCodes;
  const auto showError = [](ReservedErrorCodes code, std::string message) {
    Notify(EErrorBehaviour::StoreError, EErrorSeverity::Error, code, std::move(message));
    return true;
  };
  if (!result) return showError(StoreDefaultPurchaseError, "store_default_purchase_error");
  if (result->Success) return false;
  // The player has seen a message, or sees the goods.
  if (result->GenericCode == ServiceErrorFactory::LostResponse) return true;
  if (result->GenericCode != 0) {
    return showError(ClientError, StringUtils::TryFormat("Generic server error: {0}", result->GenericCode));
  }
  const std::string key = EPurchaseProductResultCodeUtils::GetErrorMessageKey(result->Code);
  if (key.empty()) return showError(StoreErrorUnknown, "store_error_unknown");
  // Sent as an info, so that the player reads this text, not the one for all failures of stores.
  Notify(EErrorBehaviour::StoreError, EErrorSeverity::Info, ClientError, key);
  return true;
}

static bool NotifyIapResult(const MobilePurchase& payment, bool isMobileStoreReady) {
  using enum ReservedErrorCodes;
  static constexpr ReservedErrorCodes codes[] = {IAPErrorPurchasingUnavailable, IAPErrorExistingPurchasePending,
                                                 IAPErrorProductUnavailable,    IAPErrorSignatureInvalid,
                                                 IAPErrorUserCancelled,         IAPErrorPaymentDeclined,
                                                 IAPErrorDuplicateTransaction,  StoreErrorUnknown};
  const auto showError = [](ReservedErrorCodes code, std::string message) {
    Notify(EErrorBehaviour::IAPError, EErrorSeverity::Info, code, std::move(message));
    return true;
  };
  if (!payment.Success && !isMobileStoreReady) return showError(IAPErrorGoogleLogin, "iap_error_google_login");
  if (!payment.FailureReason) return payment.Success;
  if (payment.UserCancelled()) return true;  // the player has cancelled the payment, and needs no message
  std::string reason = Engine::EnumName(*payment.FailureReason);
  std::ranges::transform(reason, reason.begin(), [](char letter) { return char(std::tolower(letter)); });
  return showError(codes[size_t(*payment.FailureReason)], "iap_error_" + reason);
}

void StoreResultHandler::HandleTransactionResult(const PurchaseTransactionResult& result, bool isMobileStoreReady) {
  if (result.Success()) {
    return MessageRouter::RaiseMessage(
        RewardDropMessage{result.Purchase.Product->Id(), result.ServiceFinishResult->RequestItemDrops});
  }
  if (NotifyServiceResult(result.ServiceResult)) return;
  if (result.MobilePurchaseResult && NotifyIapResult(*result.MobilePurchaseResult, isMobileStoreReady)) return;
  NotifyServiceResult(result.ServiceFinishResult);
}

void StoreResultHandler::HandleConversionResult(const PurchaseProductResult& result,
                                                const std::shared_ptr<PlayerItemCrate>& crate) {
  if (NotifyServiceResult(result)) return;
  if (crate) return MessageRouter::RaiseMessage(CrateBoughtMessage{crate});
  RewardDropMessage message{result.LogId, {}};
  for (const auto& drop : result.RequestItemDrops) {
    drop->FromStore = true;
    message.Drops.push_back(drop);
  }
  MessageRouter::RaiseMessage(message);
}

}  // namespace Quib
