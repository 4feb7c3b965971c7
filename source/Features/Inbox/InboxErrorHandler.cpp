#include "protocol/error_codes.h"
#include "source/Common/Errors/BaseServiceErrorHandler.h"

namespace Quib {

struct InboxErrorHandler : ErrorHandlerOf<ServerError, EServiceErrorGroup::Inbox> {
  void Handle(const ServerError& error) override {  // the player sees no other error of the inbox
    if (error.ServerErrorType != Client::TECustomErrorType::ERROR_INBOX_MESSAGE_CONTROLLER_UPDATE_MESSAGE) return;
    SendErrorMessage(error.Service, error.ErrorCode, ConfigFor(error.ServerErrorType, DefaultErrorType::NONE),
                     EErrorBehaviour::InboxMessageAlreadyExpired);
  }
};
static const ServiceErrorNotifier::Entry<InboxErrorHandler> _entry(11);

}  // namespace Quib
