#pragma once

#include <typeindex>
#include <vector>

#include "framework/Messaging/Handler.h"

namespace Morvent {

// What all signals share: their lists, and the walk over them.
class BaseSignal {
 public:
  BaseSignal() = default;
  BaseSignal(const BaseSignal&) = delete;
  BaseSignal& operator=(const BaseSignal&) = delete;

  void AddListener(std::shared_ptr<const Handler> handler) { AddUnique(_listeners, std::move(handler)); }
  void AddOnce(std::shared_ptr<const Handler> handler) { AddUnique(_onceListeners, std::move(handler)); }
  void RemoveListener(std::shared_ptr<const Handler> handler);
  void RemoveAllListeners();  // but those added by AddOnce
  bool HasListeners() const { return !_listeners.empty() || !_onceListeners.empty(); }

 protected:
  void Dispatch(const void* const* arguments);

 private:
  bool IsRaisingMessage() const { return _raiseMessageCount > 0; }
  void AddUnique(HandlerList& listeners, std::shared_ptr<const Handler> handler);
  void Call(const HandlerList& listeners, const void* const* arguments);
  void AfterDispatch();

  HandlerList _listeners, _onceListeners, _pendingRemovals;
  std::vector<std::shared_ptr<const Handler>> _spentListeners;  // called once; one may still be running
  int32_t _raiseMessageCount = 0;                               // dispatches under way, one within the other
  bool _hasDead = false;
};

// Calls its listeners in the order in which they were added, then those that wait for one dispatch only. They may come
// and go at any time, from inside a dispatch too: whoever comes is called by it already; whoever goes is not called any
// more, and leaves when the outermost dispatch ends, even if added anew meanwhile. An error is logged and stops nobody.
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
