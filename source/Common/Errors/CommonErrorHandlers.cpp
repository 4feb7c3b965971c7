#include "source/Common/Errors/BaseServiceErrorHandler.h"

// Errors that any feature's call may meet.
namespace Quib {

// Shows a refusal that has a configuration of its own, whatever the feature.
struct CustomServerErrorHandler : ErrorHandlerOf<ServerError> {
  bool CanHandle(const BaseServiceError& error) const override {
    const auto* refusal = dynamic_cast<const ServerError*>(&error);
    return refusal && ConfigFor(refusal->ServerErrorType, DefaultErrorType::NONE);
  }
  void Handle(const ServerError& error) override {
    SendErrorMessage(error.Service, int32_t(error.ServerErrorType),
                     ConfigFor(error.ServerErrorType, DefaultErrorType::NONE), EErrorBehaviour::AmendableError);
  }
};
static const ServiceErrorNotifier::Entry<CustomServerErrorHandler> _custom(3);

struct MaintenanceErrorHandler : ErrorHandlerOf<MaintenanceError> {
  void Handle(const MaintenanceError& error) override {
    SendErrorMessage(NotificationOf(error, EErrorBehaviour::MaintenanceMode));
  }
};
static const ServiceErrorNotifier::Entry<MaintenanceErrorHandler> _maintenance(10);

struct PlayerOrDeviceBannedErrorHandler : ErrorHandlerOf<PlayerOrDeviceBannedError> {
  void Handle(const PlayerOrDeviceBannedError& error) override {
    ErrorNotificationMessage ban =
        NotificationOf(error, EErrorBehaviour::PlayerOrDeviceBanned, "Player or device banned");
    ban.Severity = EErrorSeverity::Warning;
    SendErrorMessage(ban);
  }
};
static const ServiceErrorNotifier::Entry<PlayerOrDeviceBannedErrorHandler> _banned(12);

// Content that couldn't be updated.
struct BundleErrorHandler : ErrorHandlerOf<BaseServiceError, EServiceErrorGroup::Content> {
  void Handle(const BaseServiceError& error) override {
    ErrorNotificationMessage message = NotificationOf(error, EErrorBehaviour::BundleError, "Bundle error");
    message.ErrorDetails = error.ErrorDetails;
    SendErrorMessage(message);
  }
};
static const ServiceErrorNotifier::Entry<BundleErrorHandler> _bundle(14);

}  // namespace Quib
