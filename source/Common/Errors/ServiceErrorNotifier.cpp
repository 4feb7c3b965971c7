#include "source/Common/Errors/ServiceErrorNotifier.h"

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

void ServiceErrorNotifier::NotifyServiceError(const BaseServiceError& error) {
  for (const auto& handler : _handlers) {
    if (handler->CanHandle(error)) return handler->HandleError(error);
  }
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
