#pragma once

#include <memory>

#include "framework/Collections/AutoDictionary.h"
#include "framework/Messaging/Handler.h"

namespace Morvent {

// Calls the handlers in turn as the list stands meanwhile; an error is logged and ends it.
void CallInTurn(const std::shared_ptr<HandlerList>& handlers, const void* const* arguments);

// Who waits for which value of a message, raised alone or with parameters.
template <class TMessage, class... TParam>
class ValueSignalWrapper {
 public:
  void AddListener(const TMessage& msg, std::shared_ptr<const Handler> handler) {
    auto& handlers = HandlersOf(msg);
    if (handlers.use_count() == 1) handlers->DropDead();  // nobody is calling them
    handlers->AddUnique(std::move(handler));
  }
  void RemoveListener(const TMessage& msg, const Handler& handler) { HandlersOf(msg)->Remove(handler); }
  void RemoveAllListeners(const TMessage& msg) { HandlersOf(msg)->clear(); }
  void Clear() { _listeners.clear(); }
  void Dispatch(const TMessage& msg, const TParam&... param) const {
    auto found = _listeners.find(msg);
    if (found == _listeners.end()) return;
    const void* arguments[] = {&msg, &param...};
    CallInTurn(std::shared_ptr(found->second), arguments);  // a copy: a reset may come from inside
  }

 private:
  std::shared_ptr<HandlerList>& HandlersOf(const TMessage& msg) {
    auto& handlers = _listeners.Get(msg);
    if (!handlers) handlers = std::make_shared<HandlerList>();
    return handlers;
  }

  AutoDictionary<TMessage, std::shared_ptr<HandlerList>> _listeners;
};

}  // namespace Morvent
