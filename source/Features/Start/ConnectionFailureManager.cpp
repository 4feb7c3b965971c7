#include "source/Features/Start/ConnectionFailureManager.h"

#include "framework/Messaging/MessageRouter.h"

namespace Quib {

Engine::Routine ConnectionFailureManager::StartStep() {
  if (++_attempts > _countdowns) co_return;
  for (int32_t left = _seconds; left > 0; --left) {
    Morvent::MessageRouter::RaiseMessage(TryingToReconnectMessage{left});
    co_await Engine::Seconds(1);
  }
}

}  // namespace Quib
