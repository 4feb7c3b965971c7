#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Errors/BaseServiceErrorHandler.h"
#include "source/Features/Alliance/AllianceMessages.h"

namespace Quib {

// The alliance's screens show these themselves.
struct AllianceAndChatErrorHandler : ErrorHandlerOf<ServerError, EServiceErrorGroup::Alliance, EServiceErrorGroup::Chat,
                                                    EServiceErrorGroup::AllianceRequestToJoin> {
  void Handle(const ServerError& error) override {
    Morvent::MessageRouter::RaiseMessage(AllianceErrorNotificationMessage{.TECustomErrorType = error.ServerErrorType});
  }
};
static const ServiceErrorNotifier::Entry<AllianceAndChatErrorHandler> _entry(5);

}  // namespace Quib
