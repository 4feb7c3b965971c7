#pragma once

#include "source/Common/Errors/ErrorHandlerMapping.h"
#include "source/Common/Errors/ServiceErrorNotifier.h"

namespace Quib {

// Functions with which handlers show errors to the player.
struct BaseServiceErrorHandler {
  static void SendErrorMessage(const ErrorNotificationMessage& notification);  // with LogWarning, nothing is shown
  // Uses the texts of the configuration. Without one, the popup chooses them by the behaviour.
  static void SendErrorMessage(EServiceErrorGroup group, int32_t code, ErrorHandlerMapping::Configuration config,
                               EErrorBehaviour behaviour, const std::string& details = "");
  static ErrorHandlerMapping::Configuration ConfigFor(Client::TECustomErrorType type, DefaultErrorType otherwise);
};

// Handles the errors of a class: those of some features, or all.
template <class TError, EServiceErrorGroup... Groups>
class ErrorHandlerOf : public IServiceErrorHandler, protected BaseServiceErrorHandler {
 public:
  bool CanHandle(const BaseServiceError& error) const override {
    return (sizeof...(Groups) == 0 || ((error.Service == Groups) || ...)) && dynamic_cast<const TError*>(&error);
  }
  void HandleError(const BaseServiceError& error) final { Handle(dynamic_cast<const TError&>(error)); }

 protected:
  virtual void Handle(const TError& error) = 0;

  static ErrorNotificationMessage NotificationOf(const BaseServiceError& error, EErrorBehaviour behaviour,
                                                 std::string message = "") {
    return {.Severity = EErrorSeverity::Error,
            .Behaviour = behaviour,
            .Service = error.Service,
            .Code = error.ErrorCode,
            .Message = std::move(message)};
  }
};

// How one of the server's errors is shown, and what happens then.
struct ErrorRow {
  Client::TECustomErrorType Type{};
  EErrorBehaviour Behaviour = EErrorBehaviour::AmendableError;
  void (*Then)() = nullptr;
};
// The row of that error, else `otherwise`.
template <size_t N>
ErrorRow FindRow(const ErrorRow (&rows)[N], Client::TECustomErrorType type, ErrorRow otherwise = {}) {
  for (const ErrorRow& row : rows) {
    if (row.Type == type) return row;
  }
  return otherwise;
}

}  // namespace Quib
