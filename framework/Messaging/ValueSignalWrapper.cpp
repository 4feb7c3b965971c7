#include "framework/Messaging/ValueSignalWrapper.h"

namespace Morvent {

void CallInTurn(const std::shared_ptr<HandlerList>& handlers, const void* const* arguments) {
  for (size_t i = 0; i < handlers->size(); ++i) {
    const std::shared_ptr<const Handler> handler = (*handlers)[i];  // it may remove itself
    try {
      handler->Call(arguments);
    } catch (...) {
      LogFailure(*handler, arguments);
      break;
    }
  }
  if (handlers.use_count() <= 2) handlers->DropDead();  // nobody but the dictionary and this call
}

}  // namespace Morvent
