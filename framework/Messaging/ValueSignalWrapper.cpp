#include "framework/Messaging/ValueSignalWrapper.h"

namespace Morvent {

void ValueListeners::Add(std::shared_ptr<const Handler> handler) {
  if (_calls == 0) _handlers.DropDead();
  _handlers.AddUnique(std::move(handler));
}

void ValueListeners::Call(const void* const* arguments) {
  ++_calls;
  for (size_t i = 0; i < _handlers.size(); ++i) {
    const std::shared_ptr<const Handler> handler = _handlers[i];  // it may remove itself
    try {
      handler->Call(arguments);
    } catch (...) {
      LogFailure(*handler, arguments);
      break;
    }
  }
  if (--_calls == 0) _handlers.DropDead();
}

}  // namespace Morvent
