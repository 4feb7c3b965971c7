#include "source/Common/Errors/BaseServiceErrorHandler.h"

namespace Quib {

struct StoreErrorHandler : ErrorHandlerOf<StoreError> {
  void Handle(const StoreError& error) override {
    ErrorNotificationMessage message = NotificationOf(error, EErrorBehaviour::StoreError, error.Message);
    message.Code = int32_t(error.PurchaseProductResult);
    message.Severity = EErrorSeverity::Info;  // so that he reads these words, not those for all failures of stores
    // Unless he has just tapped, the popup holds back what he has read before. Each refusal is about another purchase,
    // so it has to be told: the popup does so if somebody waits for it to be closed.
    message.OnCloseCallback = [] {};
    SendErrorMessage(message);
  }
};
static const ServiceErrorNotifier::Entry<StoreErrorHandler> _entry(8);

}  // namespace Quib
