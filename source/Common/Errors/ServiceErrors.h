#pragma once

#include <memory>

#include "source/Common/Errors/ErrorNotificationMessage.h"

namespace Quib {

namespace Battle {
class BattleInstance;
}
namespace Client {
enum class TECustomErrorType : int32_t;
}
enum class EPurchaseProductResultCode : int32_t;

// Error codes that the client itself uses, in addition to the server's.
ENUM(ReservedErrorCodes, UnhandledTutorialRequest = -3, StoreError = -2, ClientError = -1, ServerError = 299,
     ServerApplicationError = 500, IAPErrorPurchasingUnavailable = 2650, IAPErrorExistingPurchasePending = 2651,
     IAPErrorProductUnavailable = 2652, IAPErrorSignatureInvalid = 2653, IAPErrorUserCancelled = 2654,
     IAPErrorPaymentDeclined = 2655, IAPErrorDuplicateTransaction = 2656, IAPErrorUnknownError = 2657,
     IAPErrorGoogleLogin = 2658, StoreDefaultPurchaseError = 2659, StoreErrorUnknown = 2660);

// The codes of an iPhone for connection errors.
struct IosConnectionErrorCodes {
  static constexpr int32_t CfurlErrorTimedOut = -1001, CfurlErrorCannotFindHost = -1003,
                           CfurlErrorCannotConnectToHost = -1004, CfurlErrorNetworkConnectionLost = -1005,
                           CfurlErrorNotConnectedToInternet = -1009, CfurlErrorUserCancelledAuthentication = -1012,
                           CfurlErrorSecureConnectionFailed = -1200;
};

ENUM(EClientErrorType, SaveInternalError = 0, DeleteAccountError = 1, UnexpectedError = 2, NoLoginFound = 3,
     BusySocialProvider = 4, SocialProviderAutoConnectFailed = 5, SocialProviderInitializeError = 6,
     InvalidSocialLoginEntry = 7, SocialLoginFailed = 8, LoginCancelled = 9, DisconnectedAccount = 10,
     DisconnectedFromSocial = 11, InvalidTutorialStep = 12, AllianceSearchQueryMinLength = 13,
     BundleListDescriptorDownloadFailed = 14, UnhandledTutorialRequest = 15,
     CampaignControllerMissingParameters = -4001);

// A feature's error. Its class and `Service` mainly decide which handler gets it.
struct BaseServiceError {
  EServiceErrorGroup Service = EServiceErrorGroup::Unknown;
  int32_t ErrorCode = 0;
  std::string ErrorDetails;  // for logs
  BaseServiceError(EServiceErrorGroup service, int32_t errorCode, std::string errorDetails)
      : Service(service), ErrorCode(errorCode), ErrorDetails(std::move(errorDetails)) {}
  virtual ~BaseServiceError() = default;

  // Title and message are keys of texts; empty: the usual ones.
  static void ShowCriticalError(int32_t code, const std::string& customTitleKey = "",
                                const std::string& customMessageKey = "");
};

struct ClientError : BaseServiceError {  // raised by the client itself
  static constexpr int32_t Code = int32_t(ReservedErrorCodes::ClientError);
  EClientErrorType ErrorType;
  ClientError(EServiceErrorGroup service, EClientErrorType errorType, std::string errorDetails = "")
      : BaseServiceError(service, Code, std::move(errorDetails)), ErrorType(errorType) {}
};
struct ConnectionLostError : BaseServiceError {
  using BaseServiceError::BaseServiceError;
};
struct ServerError : BaseServiceError {  // a refusal by the game's rules
  static constexpr int32_t Code = int32_t(ReservedErrorCodes::ServerError);
  Client::TECustomErrorType ServerErrorType;
  std::string Message;
  ServerError(EServiceErrorGroup service, Client::TECustomErrorType serverErrorType, std::string message,
              std::string errorDetails)
      : BaseServiceError(service, Code, std::move(errorDetails)),
        ServerErrorType(serverErrorType),
        Message(std::move(message)) {}
};
// The context of a call that tells the server how a battle has ended.
struct IBattleValidationContext {
  virtual ~IBattleValidationContext() = default;
  virtual std::shared_ptr<Battle::BattleInstance> EndedBattleInstance() const = 0;
};
struct InvalidBattleError : ServerError {
  std::shared_ptr<Battle::BattleInstance> EndedBattleInstance;  // if the call's context contains one
  using ServerError::ServerError;
};
struct MaintenanceError : BaseServiceError {
  using BaseServiceError::BaseServiceError;
};
struct PlayerOrDeviceBannedError : BaseServiceError {
  using BaseServiceError::BaseServiceError;
};
struct StoreError : BaseServiceError {
  static constexpr int32_t Code = int32_t(ReservedErrorCodes::StoreError);
  EPurchaseProductResultCode PurchaseProductResult;
  std::string Message;  // a key of a text
  StoreError(EServiceErrorGroup service, EPurchaseProductResultCode purchaseProductResult, std::string message,
             std::string errorDetails)
      : BaseServiceError(service, Code, std::move(errorDetails)),
        PurchaseProductResult(purchaseProductResult),
        Message(std::move(message)) {}
};

}  // namespace Quib
