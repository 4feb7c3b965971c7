#pragma once

#include <memory>

#include "framework/Collections/AutoDictionary.h"
#include "framework/Messaging/Handler.h"

namespace Morvent {

// The listeners registered for one value of a message.
class ValueListeners {
 public:
  void Add(std::shared_ptr<const Handler> handler);
  void Remove(const Handler& handler) { _handlers.Remove(handler); }
  void Clear() { _handlers.clear(); }
  // Calls the listeners in order, including changes made during the call. An exception is logged and ends the loop.
  void Call(const void* const* arguments);

 private:
  HandlerList _handlers;
  int32_t _calls = 0;  // number of nested calls; destroyed listeners are dropped only while it is 0
};

// Groups the listeners of a message type by the value for which they are registered, with or without parameters.
template <class TMessage, class... TParam>
class ValueSignalWrapper {
 public:
  void AddListener(const TMessage& msg, std::shared_ptr<const Handler> handler) {
    ListenersOf(msg).Add(std::move(handler));
  }
  void RemoveListener(const TMessage& msg, const Handler& handler) { ListenersOf(msg).Remove(handler); }
  void RemoveAllListeners(const TMessage& msg) { ListenersOf(msg).Clear(); }
  void Clear() { _listeners.clear(); }
  void Dispatch(const TMessage& msg, const TParam&... param) const {
    auto found = _listeners.find(msg);
    if (found == _listeners.end()) return;
    const void* arguments[] = {&msg, &param...};
    std::shared_ptr<ValueListeners> listeners = found->second;  // a copy, since a listener may reset the map
    listeners->Call(arguments);
  }

 private:
  ValueListeners& ListenersOf(const TMessage& msg) {
    auto& listeners = _listeners.Get(msg);
    if (!listeners) listeners = std::make_shared<ValueListeners>();
    return *listeners;
  }

  AutoDictionary<TMessage, std::shared_ptr<ValueListeners>> _listeners;
};

}  // namespace Morvent
