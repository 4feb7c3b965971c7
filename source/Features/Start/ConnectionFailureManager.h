#pragma once

#include "source/Game/Services/BaseLoadingStep.h"

namespace Quib {

// A message: in so many seconds the login is tried again. The name of its type is a key of a text.
struct TryingToReconnectMessage {
  int32_t TimeToReconnect = 0;
};

// Counts down before the next login, three times; later ones come without.
class ConnectionFailureManager : public BaseLoadingStep {
 protected:
  Engine::Routine StartStep() override;

 private:
  static constexpr int32_t _tryReconnect = 3, _tryReconnectTime = 3;
  int32_t _reconnectAttempt = 0;
};

}  // namespace Quib
