#include "source/Common/Errors/ServiceErrorFactory.h"

#include "client/ServiceResponse.h"
#include "protocol/envelope.h"
#include "protocol/error_codes.h"
#include "source/Common/Errors/LostResponseError.h"
#include "source/Common/Logging/DebugLogHelper.h"

namespace Quib {

using Client::TECustomErrorType;

std::unique_ptr<BaseServiceError> ServiceErrorFactory::GetServiceErrorByContext(
    EServiceErrorGroup group, const Client::ErrorResponse* errorResponse, const Client::TBase* request,
    std::source_location caller) {
  if (!errorResponse) return std::make_unique<ClientError>(group, EClientErrorType::UnexpectedError);
  std::string details = DebugLogHelper::FormatErrorResponse(errorResponse, request, caller);
  details = DebugLogHelper::FormatWithCallerInfo(details, false, caller);

  int32_t code = errorResponse->Code;
  if (code == LostResponse) return std::make_unique<LostResponseError>(group, code, details);
  if (IsConnectionError(code)) return std::make_unique<ConnectionLostError>(group, code, details);
  if (code == int32_t(ReservedErrorCodes::UnhandledTutorialRequest)) {
    return std::make_unique<ClientError>(EServiceErrorGroup::Tutorial, EClientErrorType::UnhandledTutorialRequest);
  }
  if (!errorResponse->IsRefusal()) {
    return std::make_unique<ClientError>(group, EClientErrorType::UnexpectedError, details);
  }
  const Client::TCustomError& refusal = *errorResponse->customError;
  if (IsInvalidBattleError(*errorResponse)) {
    auto invalid = std::make_unique<InvalidBattleError>(group, refusal.Type, refusal.Info, details);
    if (const auto* context = errorResponse->Context.As<IBattleValidationContext>()) {
      invalid->EndedBattleInstance = context->EndedBattleInstance();
    }
    return invalid;
  }
  if (refusal.Type == TECustomErrorType::ERROR_CLIENT_MAINTENANCE_MODE) {
    return std::make_unique<MaintenanceError>(group, code, details);
  }
  if (IsPlayerOrDeviceBanError(refusal.Type)) {
    return std::make_unique<PlayerOrDeviceBannedError>(group, int32_t(TECustomErrorType(refusal.Type)), details);
  }
  return std::make_unique<ServerError>(group, refusal.Type, refusal.Info, details);
}

std::unique_ptr<BaseServiceError> ServiceErrorFactory::GetServerServiceError(std::string details,
                                                                             EServiceErrorGroup group,
                                                                             TECustomErrorType type,
                                                                             std::string message) {
  return std::make_unique<ServerError>(group, type, std::move(message), std::move(details));
}

std::unique_ptr<BaseServiceError> ServiceErrorFactory::GetClientServiceError(EServiceErrorGroup group,
                                                                             EClientErrorType type,
                                                                             std::string details) {
  return std::make_unique<ClientError>(group, type, std::move(details));
}

bool ServiceErrorFactory::IsDone(const Client::ErrorResponse& errorResponse, TECustomErrorType refusal) {
  return errorResponse.IsRetry && errorResponse.Refuses(refusal);
}

bool ServiceErrorFactory::IsConnectionError(int32_t code) {
  using Ios = IosConnectionErrorCodes;
  static constexpr int32_t codes[] = {0,
                                      Ios::CfurlErrorTimedOut,
                                      Ios::CfurlErrorCannotFindHost,
                                      Ios::CfurlErrorCannotConnectToHost,
                                      Ios::CfurlErrorNetworkConnectionLost,
                                      Ios::CfurlErrorNotConnectedToInternet,
                                      Ios::CfurlErrorUserCancelledAuthentication,
                                      Ios::CfurlErrorSecureConnectionFailed};
  return std::find(std::begin(codes), std::end(codes), code) != std::end(codes);
}

bool ServiceErrorFactory::IsInvalidBattleError(const Client::ErrorResponse& errorResponse) {
  return errorResponse.Refuses(TECustomErrorType::ERROR_INVALID_BATTLE);
}

bool ServiceErrorFactory::IsPlayerOrDeviceBanError(TECustomErrorType type) {
  return type == TECustomErrorType::ERROR_AUTHENTICATION_PLAYER_BANNED ||
         type == TECustomErrorType::ERROR_AUTHENTICATION_DEVICE_BANNED ||
         type == TECustomErrorType::ERROR_AUTHENTICATION_SOCIAL_PROFILE_BANNED;
}

}  // namespace Quib
