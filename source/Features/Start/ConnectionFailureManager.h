#pragma once

#include "source/Game/Services/BaseLoadingStep.h"

namespace Quib {

// The login, or the whole start, is retried in so many seconds. The name of this type is also the key of a text.
struct TryingToReconnectMessage {
  int32_t TimeToReconnect = 0;
};

// Counts down before a login is repeated. After `_countdowns` attempts it does nothing.
class ConnectionFailureManager : public BaseLoadingStep {
 protected:
  Engine::Routine StartStep() override;

 private:
  static constexpr int32_t _countdowns = 3, _seconds = 3;
  int32_t _attempts = 0;
};

}  // namespace Quib
