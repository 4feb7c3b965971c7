#pragma once

#include <typeindex>
#include <vector>

#include "framework/Messaging/Handler.h"

namespace Morvent {

// The part of all signals that doesn't depend on their arguments: the lists of listeners and the dispatch.
class BaseSignal {
 public:
  BaseSignal() = default;
  BaseSignal(const BaseSignal&) = delete;
  BaseSignal& operator=(const BaseSignal&) = delete;

  void AddListener(std::shared_ptr<const Handler> handler) { AddUnique(_listeners, std::move(handler)); }
  void AddOnce(std::shared_ptr<const Handler> handler) { AddUnique(_onceListeners, std::move(handler)); }
  void RemoveListener(std::shared_ptr<const Handler> handler);
  void RemoveAllListeners();  // except those added by AddOnce
  bool HasListeners() const { return !_listeners.empty() || !_onceListeners.empty(); }

 protected:
  void Dispatch(const void* const* arguments);

 private:
  bool IsRaisingMessage() const { return _raiseMessageCount > 0; }
  void AddUnique(HandlerList& listeners, std::shared_ptr<const Handler> handler);
  void Call(const HandlerList& listeners, const void* const* arguments);
  void AfterDispatch();

  HandlerList _listeners, _onceListeners, _pendingRemovals;
  std::vector<std::shared_ptr<const Handler>> _spentListeners;  // already called, but may still be running
  int32_t _raiseMessageCount = 0;                               // number of nested dispatches
  bool _hasDead = false;
};

// Calls its listeners in the order of addition, then those added by AddOnce. Listeners may be added and removed at any
// time, also during a dispatch: an added one is called in the same dispatch. A removed one isn't called any more; it
// leaves the list after the outermost dispatch, even if it has been added again in the meantime. An exception in a
// listener is logged, and the others are still called.
template <class... A>
class Signal : public BaseSignal {
 public:
  using Listener = Engine::Callback<void(const A&...)>;

  void AddListener(const Listener& callback) { BaseSignal::AddListener(MakeHandler(callback)); }
  void AddOnce(const Listener& callback) { BaseSignal::AddOnce(MakeHandler(callback)); }
  void RemoveListener(const Listener& callback) { BaseSignal::RemoveListener(MakeHandler(callback)); }
  void Dispatch(const A&... arguments) {
    if (!HasListeners()) return;
    const void* list[] = {&arguments..., nullptr};
    BaseSignal::Dispatch(list);
  }
  static std::vector<std::type_index> GetTypes() { return {typeid(A)...}; }
};

}  // namespace Morvent
