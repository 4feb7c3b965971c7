#include "framework/Messaging/DebugListenersStrategy.h"

#include <algorithm>

#include "engine/core/Type.h"
#include "engine/device/Device.h"

namespace Morvent {

std::unique_ptr<IDebugListenersStrategy> MakeDebugListenersStrategy() {
  if (Engine::Device().IsEditor) return std::make_unique<DebugListenersEditorStrategy>();
  return std::make_unique<DebugListenersEmptyStrategy>();
}

void DebugListenersEditorStrategy::AddListener(const Handler& handler, std::type_index messageType) {
  AddListener(handler, Engine::TypeName(messageType));
}
void DebugListenersEditorStrategy::RemoveListener(const Handler& handler, std::type_index messageType) {
  RemoveListener(handler, Engine::TypeName(messageType));
}

void DebugListenersEditorStrategy::AddListener(const Handler& handler, const std::string& messageType) {
  if (auto known = FindItem(handler, messageType); known != _items.end()) {
    ++known->Count;
  } else {
    _items.push_back({messageType, handler.TargetName(), handler.Name()});
  }
}

void DebugListenersEditorStrategy::RemoveListener(const Handler& handler, const std::string& messageType) {
  auto known = FindItem(handler, messageType);
  if (known != _items.end() && --known->Count <= 0) _items.erase(known);
}

std::vector<DebugListenerItem>::iterator DebugListenersEditorStrategy::FindItem(const Handler& handler,
                                                                                const std::string& messageType) {
  return std::ranges::find_if(_items, [&](const DebugListenerItem& item) {
    return item.MessageType == messageType && item.ClassName == handler.TargetName() && item.Method == handler.Name();
  });
}

}  // namespace Morvent
