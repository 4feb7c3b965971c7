#include "source/Common/Errors/BaseServiceErrorHandler.h"
#include "source/Game/Catalogue/GameItemService.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

// Handles a lost connection. If it broke while the catalogue's version was being requested, requests the catalogue a
// few times before an error is shown.
class ConnectionLostErrorHandler : public ErrorHandlerOf<ConnectionLostError> {
 protected:
  void Handle(const ConnectionLostError& error) override {
    Engine::Ref<GameItemService> catalogue = ServiceLookup();
    bool isCutOff = error.ErrorCode == IosConnectionErrorCodes::CfurlErrorNetworkConnectionLost && catalogue &&
                    catalogue->Status == EStatus::Requesting;
    if (isCutOff && _errorCount < _maxErrorCount) {
      ++_errorCount;
      catalogue->RefreshListModels();
    } else {
      SendErrorMessage(NotificationOf(error, EErrorBehaviour::ConnectionLost));
    }
  }

 private:
  static constexpr int32_t _maxErrorCount = 3;
  int32_t _errorCount = 0;
};
static const ServiceErrorNotifier::Entry<ConnectionLostErrorHandler> _entry(13);

}  // namespace Quib
