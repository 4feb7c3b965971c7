#include "source/Common/Errors/ServiceErrorLauncher.h"

#include "source/Common/Errors/ServiceErrorFactory.h"

namespace Quib {

void ServiceErrorLauncher::NotifyError(const Client::ErrorResponse& error, Engine::Callback<void()> callback,
                                       bool notifyService) {
  if (_isPaused) {
    _heldErrors.push_back({error, std::move(callback), notifyService});
    return;
  }
  if (!error.IsShownToPlayer) _notifier(*ServiceErrorFactory::GetServiceErrorByContext(_group, &error, nullptr));
  callback();
}

void ServiceErrorLauncher::ResumeErrorNotifications() {
  _isPaused = false;
  for (ErrorItem& held : std::exchange(_heldErrors, {})) {
    NotifyError(held.Error, std::move(held.Callback), held.NotifyService);
  }
}

}  // namespace Quib
