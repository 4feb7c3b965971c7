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

ENUM(EClientErrorType, SaveInternalError = 0, DeleteAccountError = 1, UnexpectedError = 2, NoLoginFound = 3,
     BusySocialProvider = 4, SocialProviderAutoConnectFailed = 5, SocialProviderInitializeError = 6,
     InvalidSocialLoginEntry = 7, SocialLoginFailed = 8, LoginCancelled = 9, DisconnectedAccount = 10,
     DisconnectedFromSocial = 11, InvalidTutorialStep = 12, AllianceSearchQueryMinLength = 13,
     BundleListDescriptorDownloadFailed = 14, UnhandledTutorialRequest = 15,
     CampaignControllerMissingParameters = -4001);

// What went wrong in a feature's call. Handlers ask for the class.
struct BaseServiceError {
  EServiceErrorGroup Service = EServiceErrorGroup::Unknown;
  int32_t ErrorCode = 0;
  std::string ErrorDetails;  // for logs
  BaseServiceError(EServiceErrorGroup service, int32_t errorCode, std::string errorDetails)
      : Service(service), ErrorCode(errorCode), ErrorDetails(std::move(errorDetails)) {}
  virtual ~BaseServiceError() = default;
};

struct ClientError : BaseServiceError {  // of the client's own making
  static constexpr int32_t Code = -1;
  EClientErrorType ErrorType;
  ClientError(EServiceErrorGroup service, EClientErrorType errorType, std::string errorDetails = "")
      : BaseServiceError(service, Code, std::move(errorDetails)), ErrorType(errorType) {}
};
struct ConnectionLostError : BaseServiceError {
  using BaseServiceError::BaseServiceError;
};
struct ServerError : BaseServiceError {  // a refusal by the game's rules
  static constexpr int32_t Code = 299;
  Client::TECustomErrorType ServerErrorType;
  std::string Message;
  ServerError(EServiceErrorGroup service, Client::TECustomErrorType serverErrorType, std::string message,
              std::string errorDetails)
      : BaseServiceError(service, Code, std::move(errorDetails)),
        ServerErrorType(serverErrorType),
        Message(std::move(message)) {}
};
struct InvalidBattleError : ServerError {
  std::shared_ptr<Battle::BattleInstance> EndedBattleInstance;
  using ServerError::ServerError;
};
struct MaintenanceError : BaseServiceError {
  using BaseServiceError::BaseServiceError;
};
struct PlayerOrDeviceBannedError : BaseServiceError {
  using BaseServiceError::BaseServiceError;
};
struct StoreError : BaseServiceError {
  static constexpr int32_t Code = -2;
  EPurchaseProductResultCode PurchaseProductResult;
  std::string Message;  // a key of a text
  StoreError(EServiceErrorGroup service, EPurchaseProductResultCode purchaseProductResult, std::string message,
             std::string errorDetails)
      : BaseServiceError(service, Code, std::move(errorDetails)),
        PurchaseProductResult(purchaseProductResult),
        Message(std::move(message)) {}
};

}  // namespace Quib
