#pragma once

#include <cmath>

#include "engine/core/Routine.h"
#include "framework/Messaging/MessageRouter.h"

namespace Quib {

// For a routine: `co_await WaitForMessage<SceneLoadedMessage>()`. If you create the object earlier, it also remembers a
// message that comes before the wait. With a limit, the wait also ends after that many game seconds since its creation,
// so that the game doesn't hang if a clip never reports its end.
template <class T>
class WaitForMessage : public Engine::Object {
 public:
  explicit WaitForMessage(float maxSeconds = 0) : _end(maxSeconds > 0 ? Engine::Time::Now() + maxSeconds : INFINITY) {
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
