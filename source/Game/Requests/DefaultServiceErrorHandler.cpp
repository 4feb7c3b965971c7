#include "protocol/error_codes.h"
#include "source/Common/Errors/BaseServiceErrorHandler.h"
#include "source/Game/Analytics/AnalyticsManager.h"

namespace Quib {

using Client::TECustomErrorType;

// Handles errors that no feature's handler takes. Reports them to analytics even if the player has seen a message.
struct DefaultServiceErrorHandler : ErrorHandlerOf<BaseServiceError> {
  void Handle(const BaseServiceError& error) override {
    AnalyticsManager::Instance().TrackClientCrash(
        ShowError(error) ? EClientCrashErrorType::ServiceError : EClientCrashErrorType::UnhandledException, &error);
  }
  static bool ShowError(const BaseServiceError& error) {
    if (const auto* client = dynamic_cast<const ClientError*>(&error)) {
      SendErrorMessage({.Severity = EErrorSeverity::Error,
                        .Behaviour = EErrorBehaviour::AmendableError,
                        .Service = error.Service,
                        .Code = int32_t(client->ErrorType)});
      return true;
    }
    const auto* refusal = dynamic_cast<const ServerError*>(&error);
    if (!refusal) return false;
    static constexpr ErrorRow rows[] = {
        {TECustomErrorType::ERROR_INVALID_ACCESS_TOKEN, EErrorBehaviour::ExpiredSession},
        {TECustomErrorType::ERROR_EXPIRED_ACCESS_TOKEN, EErrorBehaviour::ExpiredSession},
        {TECustomErrorType::ERROR_CLIENT_MUST_FORCE_UPDATE, EErrorBehaviour::ForceUpdate},
        {TECustomErrorType::ERROR_RECIPE_INGREDIENT_MISSING, EErrorBehaviour::RecipeIngredientMissing},
    };
    SendErrorMessage(error.Service, error.ErrorCode, ConfigFor(refusal->ServerErrorType, DefaultErrorType::AMENDABLE),
                     FindRow(rows, refusal->ServerErrorType).Behaviour, error.ErrorDetails);
    return true;
  }
};
static const ServiceErrorNotifier::Entry<DefaultServiceErrorHandler> _entry(INT32_MAX);  // after all others

// Tells the player that the game must be updated, whichever feature's call was refused for that reason.
struct OutdatedClientErrorHandler : DefaultServiceErrorHandler {
  bool CanHandle(const BaseServiceError& error) const override {
    const auto* refusal = dynamic_cast<const ServerError*>(&error);
    return refusal && refusal->ServerErrorType == TECustomErrorType::ERROR_CLIENT_MUST_FORCE_UPDATE;
  }
};
static const ServiceErrorNotifier::Entry<OutdatedClientErrorHandler> _outdated(-1);  // before all others

}  // namespace Quib
