#pragma once

#include <vector>

#include "client/ServiceResponse.h"
#include "source/Common/Errors/ServiceErrors.h"

namespace Quib {

// Reports the failures of a feature's calls, or postpones the reports while they would disturb the player.
class ServiceErrorLauncher {
 public:
  ServiceErrorLauncher(EServiceErrorGroup group, Engine::Callback<void(const BaseServiceError&)> notifier)
      : _notifier(std::move(notifier)), _group(group) {}

  void NotifyError(const Client::ErrorResponse& error, Engine::Callback<void()> callback = {},
                   bool notifyService = true);
  void PauseErrorNotifications() { _isPaused = true; }
  void ResumeErrorNotifications();  // reports the postponed failures in their order

 private:
  struct ErrorItem {
    Client::ErrorResponse Error;
    Engine::Callback<void()> Callback;
    bool NotifyService = false;
  };

  Engine::Callback<void(const BaseServiceError&)> _notifier;
  EServiceErrorGroup _group;
  std::vector<ErrorItem> _heldErrors;
  bool _isPaused = false;
};

}  // namespace Quib
