#pragma once

#include <memory>

#include "framework/Collections/AutoDictionary.h"
#include "framework/Messaging/Handler.h"

namespace Morvent {

// The listeners that wait for one value of a message.
class ValueListeners {
 public:
  void Add(std::shared_ptr<const Handler> handler);
  void Remove(const Handler& handler) { _handlers.Remove(handler); }
  void Clear() { _handlers.clear(); }
  // Calls the listeners in turn, as the list stands meanwhile; an error is logged and ends the call.
  void Call(const void* const* arguments);

 private:
  HandlerList _handlers;
  int32_t _calls = 0;  // under way, one within the other: the places in the list must hold
};

// The listeners of a message by the value that they wait for, raised alone or with parameters.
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
    std::shared_ptr<ValueListeners> listeners = found->second;  // a reset may come from inside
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
