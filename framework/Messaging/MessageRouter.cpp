#include "framework/Messaging/MessageRouter.h"

#include "engine/core/Frame.h"
#include "engine/core/Log.h"

namespace Morvent {

// Constant-initialised, since static objects in other files may add listeners before main begins.
constinit Signal<Engine::Any> MessageRouter::_globalSignal;
constinit std::unique_ptr<IDebugListenersStrategy> MessageRouter::_debugListeners;
constinit std::vector<void (*)()> MessageRouter::_resets, MessageRouter::_ends;
constinit const MessageRouter::SentType* MessageRouter::_sentTypes = nullptr;

// Destroying a listener may raise a message of a new type, which adds to the list during the loop.
static void Run(const std::vector<void (*)()>& clears) {
  for (size_t i = 0; i < clears.size(); ++i) clears[i]();
}

const Engine::ApplicationPart MessageRouter::_part(Engine::ApplicationPart::Phase::Scenes, nullptr, [] {
  _globalSignal.RemoveAllListeners();
  Run(_resets);
  Run(_ends);
  _debugListeners.reset();
});

bool MessageRouter::IsSent(std::string_view type) {
  for (const SentType* sent = _sentTypes; sent; sent = sent->Next) {
    if (Engine::TypeName(sent->Type) == type) return true;
  }
  return false;
}

void MessageRouter::Reset() {
  Run(_resets);
  _globalSignal.Dispatch(ResetMessage());
}

void MessageRouter::AddListener(BaseSignal& signal, std::shared_ptr<const Handler> handler,
                                std::type_index messageType) {
  signal.AddListener(handler);
  DebugListeners().AddListener(*handler, messageType);
}

void MessageRouter::RemoveListener(BaseSignal& signal, std::shared_ptr<const Handler> handler,
                                   std::type_index messageType) {
  signal.RemoveListener(handler);
  DebugListeners().RemoveListener(*handler, messageType);
}

IDebugListenersStrategy& MessageRouter::DebugListeners() {
  if (!_debugListeners) _debugListeners = MakeDebugListenersStrategy();
  return *_debugListeners;
}

void MessageRouter::LogNewPair(std::type_index message, std::type_index param) {
  Engine::Log::Info("static " + Engine::FullTypeName(message) + "," + Engine::FullTypeName(param));
}

}  // namespace Morvent
