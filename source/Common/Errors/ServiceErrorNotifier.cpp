#include "source/Common/Errors/ServiceErrorNotifier.h"

#include "protocol/error_codes.h"
#include "source/Common/Errors/BaseServiceErrorHandler.h"

namespace Quib {

using Client::TECustomErrorType;

std::multimap<int32_t, ServiceErrorNotifier::Maker>& ServiceErrorNotifier::Makers() {
  static std::multimap<int32_t, Maker> makers;
  return makers;
}
void ServiceErrorNotifier::AddHandler(int32_t order, Maker make) { Makers().emplace(order, make); }

ServiceErrorNotifier::ServiceErrorNotifier() {
  for (const auto& [order, make] : Makers()) _handlers.push_back(make());
}

// ---- What no feature's handler knows

namespace {
struct DefaultServiceErrorHandler : BaseServiceErrorHandler {
  static bool Handle(const BaseServiceError& error) {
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
}  // namespace

void ServiceErrorNotifier::NotifyServiceError(const BaseServiceError& error) {
  for (const auto& handler : _handlers) {
    if (handler->CanHandle(error)) return handler->HandleError(error);
  }
  TrackCrash(error, DefaultServiceErrorHandler::Handle(error));
}

void ServiceErrorNotifier::NotifyServerError(EServiceErrorGroup group, int32_t code, TECustomErrorType customType,
                                             EErrorBehaviour behaviour) {
  ErrorNotificationMessage notification{
      .Severity = EErrorSeverity::Warning, .Behaviour = behaviour, .Service = group, .Code = code};
  if (auto config = BaseServiceErrorHandler::ConfigFor(customType, DefaultErrorType::NONE)) {
    notification.Message = config->Message;
    notification.ErrorConfigData = config;
  }
  BaseServiceErrorHandler::SendErrorMessage(notification);
}

}  // namespace Quib
