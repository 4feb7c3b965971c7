#include "source/Common/Errors/BaseServiceErrorHandler.h"

#include "framework/Messaging/MessageRouter.h"

namespace Quib {

void BaseServiceErrorHandler::SendErrorMessage(const ErrorNotificationMessage& notification) {
  if (notification.Behaviour != EErrorBehaviour::LogWarning) Morvent::MessageRouter::RaiseMessage(notification);
}

void BaseServiceErrorHandler::SendErrorMessage(EServiceErrorGroup group, int32_t code,
                                               ErrorHandlerMapping::Configuration config, EErrorBehaviour behaviour,
                                               const std::string& details) {
  ErrorNotificationMessage notification;
  notification.Behaviour = behaviour;
  notification.Service = group;
  notification.Code = code;
  notification.ErrorDetails = details;
  if (config) {
    notification.Message = config->Message;
    notification.Title = config->Title;
  }
  notification.ErrorConfigData = std::move(config);
  SendErrorMessage(notification);
}

ErrorHandlerMapping::Configuration BaseServiceErrorHandler::ConfigFor(Client::TECustomErrorType type,
                                                                      DefaultErrorType otherwise) {
  auto mapping = ErrorHandlerMapping::Instance();
  return mapping ? mapping->GetConfigDataForError(int32_t(type), otherwise) : nullptr;
}

}  // namespace Quib
