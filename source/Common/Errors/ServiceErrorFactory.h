#pragma once

#include <source_location>

#include "source/Common/Errors/ServiceErrors.h"

namespace Quib {

namespace Client {
struct ErrorResponse;
struct TBase;
}  // namespace Client

// Tells what kind of failure a feature's call has met.
struct ServiceErrorFactory {
  // The code of a call that is sent once and whose answer is lost. Nobody says that it has failed: see LostAnswers.
  static constexpr int32_t LostAnswer = 504;

  // Both may be null.
  static std::unique_ptr<BaseServiceError> GetServiceErrorByContext(
      EServiceErrorGroup group, const Client::ErrorResponse* errorResponse, const Client::TBase* request,
      std::source_location caller = std::source_location::current());

  static std::unique_ptr<BaseServiceError> GetServerServiceError(std::string details, EServiceErrorGroup group,
                                                                 Client::TECustomErrorType type, std::string message);
  static std::unique_ptr<BaseServiceError> GetClientServiceError(EServiceErrorGroup group, EClientErrorType type,
                                                                 std::string details = "");

  // Sent again after a lost answer, a call is refused with this error because the server has acted already.
  static bool IsDone(const Client::ErrorResponse& errorResponse, Client::TECustomErrorType refusal);
  static bool IsConnectionError(int32_t code);  // a lost line; Unanswered speaks of that call alone
  static bool IsInvalidBattleError(const Client::ErrorResponse& errorResponse);
  static bool IsPlayerOrDeviceBanError(Client::TECustomErrorType type);
};

}  // namespace Quib
