#pragma once

#include "engine/core/Routine.h"
#include "framework/Messaging/MessageRouter.h"

namespace Quib {

// In a routine: `co_await WaitForMessage<SceneLoadedMessage>()`. One that is made earlier remembers a message that comes
// before the wait begins.
template <class T>
class WaitForMessage : public Engine::Object {
 public:
  WaitForMessage() { Morvent::MessageRouter::AddListener<T>(Engine::Bind<&WaitForMessage::HandleMessage>(this)); }
  WaitForMessage(const WaitForMessage&) = delete;

  bool keepWaiting() const { return !_hasReceivedMessage; }
  operator Engine::Wait() const {
    return Engine::Until([this] { return !keepWaiting(); });
  }

 private:
  void HandleMessage(const T&) { _hasReceivedMessage = true; }
  bool _hasReceivedMessage = false;
};

}  // namespace Quib
