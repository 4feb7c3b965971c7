#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Errors/ServiceErrorNotifier.h"

namespace Quib {

// Content that could not be fetched.
struct BundleErrorHandler : IServiceErrorHandler {
  bool CanHandle(const BaseServiceError& error) const override { return error.Service == EServiceErrorGroup::Content; }
  void HandleError(const BaseServiceError& error) override {
    ErrorNotificationMessage message;
    message.Severity = EErrorSeverity::Error;
    message.Behaviour = EErrorBehaviour::BundleError;
    message.Service = error.Service;
    message.Code = error.ErrorCode;
    message.Message = "Bundle error";
    message.ErrorDetails = error.ErrorDetails;
    Morvent::MessageRouter::RaiseMessage(message);
  }
};
static const ServiceErrorNotifier::Entry<BundleErrorHandler> _entry(14);

}  // namespace Quib
