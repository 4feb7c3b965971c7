#include "engine/core/Error.h"
#include "source/Common/Errors/BaseServiceErrorHandler.h"
#include "source/Common/Errors/ServiceErrorFactory.h"

namespace Quib {

std::unique_ptr<BaseServiceError> ServiceErrorFactory::GetStoreError(EServiceErrorGroup, EPurchaseProductResultCode,
                                                                     std::string) {
  Engine::NotBuilt("EPurchaseProductResultCodeUtils::GetErrorMessageKey");
}

struct StoreErrorHandler : ErrorHandlerOf<StoreError> {
  void Handle(const StoreError& error) override {
    ErrorNotificationMessage message = NotificationOf(error, EErrorBehaviour::StoreError, error.Message);
    message.Code = int32_t(error.PurchaseProductResult);
    SendErrorMessage(message);
  }
};
static const ServiceErrorNotifier::Entry<StoreErrorHandler> _entry(8);

}  // namespace Quib
