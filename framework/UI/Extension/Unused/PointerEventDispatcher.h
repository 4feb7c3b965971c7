#pragma once

#include <string>
#include <vector>

#include "engine/ui/Controls.h"

namespace Morvent {

ENUM(EPointerEventType, PointerEnter = 1, PointerExit = 2, PointerDown = 4, PointerUp = 8, PointerClick = 16,
     BeginDrag = 32, EndDrag = 64);
FLAGS(EPointerEventType)

struct PointerEventEntry {
  std::string EventType;
  EPointerEventType PointerEventType{};
  RECORD(PointerEventEntry)
};

// Raises a named event for each pointer event on its object, as long as a control there can be used.
class PointerEventDispatcher : public Engine::Component,
                               public Engine::IEnterHandler,
                               public Engine::IExitHandler,
                               public Engine::IDownHandler,
                               public Engine::IUpHandler,
                               public Engine::IClickHandler,
                               public Engine::IBeginDragHandler,
                               public Engine::IEndDragHandler {
 public:
  bool IsInteractable() const;
  void RedispatchEvent(EPointerEventType kind);

  void HandleCreation() override;
  void HandleEnter(Engine::PointerEvent&) override { RedispatchEvent(EPointerEventType::PointerEnter); }
  void HandleExit(Engine::PointerEvent&) override { RedispatchEvent(EPointerEventType::PointerExit); }
  void HandleDown(Engine::PointerEvent&) override { RedispatchEvent(EPointerEventType::PointerDown); }
  void HandleUp(Engine::PointerEvent&) override { RedispatchEvent(EPointerEventType::PointerUp); }
  void HandleClick(Engine::PointerEvent&) override { RedispatchEvent(EPointerEventType::PointerClick); }
  void HandleBeginDrag(Engine::PointerEvent&) override { RedispatchEvent(EPointerEventType::BeginDrag); }
  void HandleEndDrag(Engine::PointerEvent&) override { RedispatchEvent(EPointerEventType::EndDrag); }

 private:
  std::vector<PointerEventEntry> _eventList;
  std::vector<Engine::Ref<Engine::Control>> _selectableList;
  DESCRIBED(PointerEventDispatcher)
};

}  // namespace Morvent
