#include "framework/Messaging/Signal.h"

#include "engine/core/Log.h"

namespace Morvent {

void BaseSignal::AddUnique(HandlerList& listeners, std::shared_ptr<const Handler> handler) {
  if (IsRaisingMessage()) {
    Engine::Log::Warning(
        "[AddUnique] Trying to add a listener while calling back to handlers! This can have unintended "
        "consequences...");
  } else {
    listeners.DropDead();
  }
  listeners.AddUnique(std::move(handler));
}

void BaseSignal::RemoveListener(std::shared_ptr<const Handler> handler) {
  if (IsRaisingMessage()) {
    _pendingRemovals.AddUnique(std::move(handler));
  } else {
    _listeners.Remove(*handler);
  }
}

void BaseSignal::RemoveAllListeners() {
  if (IsRaisingMessage()) {
    for (const auto& listener : _listeners) _pendingRemovals.AddUnique(listener);
  } else {
    _listeners.clear();
  }
}

void BaseSignal::Dispatch(const void* const* arguments) {
  ++_raiseMessageCount;
  Call(_listeners, arguments);
  Call(_onceListeners, arguments);
  AfterDispatch();
}

void BaseSignal::Call(const HandlerList& listeners, const void* const* arguments) {
  for (size_t i = 0; i < listeners.size(); ++i) {  // may grow during the loop
    const Handler& listener = *listeners[i];
    if (!_pendingRemovals.empty() && _pendingRemovals.Contains(listener)) continue;
    try {
      if (!listener.Call(arguments)) _hasDead = true;
    } catch (...) { LogFailure(listener, arguments); }
  }
}

void BaseSignal::AfterDispatch() {
  if (!_onceListeners.empty()) {
    std::ranges::move(_onceListeners, std::back_inserter(_spentListeners));
    _onceListeners.clear();
  }
  if (--_raiseMessageCount > 0) return;
  _spentListeners.clear();
  for (const auto& listener : _pendingRemovals) _listeners.Remove(*listener);
  _pendingRemovals.clear();
  if (std::exchange(_hasDead, false)) _listeners.DropDead();
}

}  // namespace Morvent
