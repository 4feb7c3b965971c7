#pragma once

#include <cmath>

#include "engine/core/Routine.h"
#include "framework/Messaging/MessageRouter.h"

namespace Quib {

// In a routine: `co_await WaitForMessage<SceneLoadedMessage>()`. A wait that is made earlier remembers a message that
// comes before it begins. With a limit it also ends once so many seconds of the game have passed since it was made: a
// clip that never tells of its end must not stop the game.
template <class T>
class WaitForMessage : public Engine::Object {
 public:
  explicit WaitForMessage(float mostSeconds = 0)
      : _end(mostSeconds > 0 ? Engine::Time::Now() + mostSeconds : INFINITY) {
    Morvent::MessageRouter::AddListener<T>(Engine::Bind<&WaitForMessage::HandleMessage>(this));
  }
  WaitForMessage(const WaitForMessage&) = delete;

  bool keepWaiting() const { return !_hasReceivedMessage && Engine::Time::Now() < _end; }
  operator Engine::Wait() const {
    return Engine::Until([this] { return !keepWaiting(); });
  }

 private:
  void HandleMessage(const T&) { _hasReceivedMessage = true; }
  double _end;
  bool _hasReceivedMessage = false;
};

}  // namespace Quib
