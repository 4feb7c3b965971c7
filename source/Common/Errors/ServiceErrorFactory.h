#pragma once

#include <source_location>

#include "source/Common/Errors/ServiceErrors.h"

namespace Quib {

namespace Client {
struct ErrorResponse;
struct TBase;
}  // namespace Client

// Creates the error that describes the failure of a feature's call.
struct ServiceErrorFactory {
  // The code for a call that is sent only once and whose response was lost. It hasn't necessarily failed: see
  // LostResponses.
  static constexpr int32_t LostResponse = 504;

  // Both may be null.
  static std::unique_ptr<BaseServiceError> GetServiceErrorByContext(
      EServiceErrorGroup group, const Client::ErrorResponse* errorResponse, const Client::TBase* request,
      std::source_location caller = std::source_location::current());

  static std::unique_ptr<BaseServiceError> GetServerServiceError(std::string details, EServiceErrorGroup group,
                                                                 Client::TECustomErrorType type, std::string message);
  static std::unique_ptr<BaseServiceError> GetClientServiceError(EServiceErrorGroup group, EClientErrorType type,
                                                                 std::string details = "");

  // Whether a retry after a lost response was refused with this error, because the first attempt had already succeeded.
  static bool IsDone(const Client::ErrorResponse& errorResponse, Client::TECustomErrorType refusal);
  static bool IsConnectionError(int32_t code);  // true for a lost connection, but not for NoResponse
  static bool IsInvalidBattleError(const Client::ErrorResponse& errorResponse);
  static bool IsPlayerOrDeviceBanError(Client::TECustomErrorType type);
};

}  // namespace Quib
