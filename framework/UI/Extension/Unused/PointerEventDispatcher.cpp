#include "framework/UI/Extension/Unused/PointerEventDispatcher.h"

#include <algorithm>

#include "framework/UI/Extension/Unused/UIEventSystem.h"

namespace Morvent {

DESCRIBE(PointerEventEntry, void, EventType, PointerEventType);
DESCRIBE(PointerEventDispatcher, Engine::Component, _eventList);

void PointerEventDispatcher::HandleCreation() {
  for (Engine::Control* control : Owner().FindAll<Engine::Control>()) _selectableList.push_back(control);
}

bool PointerEventDispatcher::IsInteractable() const {
  return _selectableList.empty() ||
         std::ranges::any_of(_selectableList, [](const auto& control) { return control && control->IsInteractable(); });
}

void PointerEventDispatcher::RedispatchEvent(EPointerEventType kind) {
  if (!IsInteractable()) return;
  for (const PointerEventEntry& entry : std::vector(_eventList)) {
    if (entry.PointerEventType == kind) UIEventSystem::Instance().DispatchEvent(entry.EventType, {kind});
  }
}

}  // namespace Morvent
