#include "source/Common/Errors/BaseServiceErrorHandler.h"

namespace Quib {

struct StoreErrorHandler : ErrorHandlerOf<StoreError> {
  void Handle(const StoreError& error) override {
    ErrorNotificationMessage message = NotificationOf(error, EErrorBehaviour::StoreError, error.Message);
    message.Code = int32_t(error.PurchaseProductResult);
    // So that the player reads this text, not the one for all failures of stores.
    message.Severity = EErrorSeverity::Info;
    // The popup skips messages that the player has already read, unless they have just tapped something or a callback
    // waits for the popup to close. Each refusal is about another purchase and has to be shown, so this sets a
    // callback.
    message.OnCloseCallback = [] {};
    SendErrorMessage(message);
  }
};
static const ServiceErrorNotifier::Entry<StoreErrorHandler> _entry(8);

}  // namespace Quib
