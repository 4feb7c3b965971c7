#pragma once

#include <string>
#include <vector>

#include "engine/animation/Animator.h"
#include "framework/UI/Extension/Unused/PointerEventDispatcher.h"

namespace Morvent {

// Moves the animator of its object when the pointer does something elsewhere.
class PointerEventListener : public Engine::Component {
 public:
  struct EventTypeListener {
    std::string EventType;
    EPointerEventType PointerEventType{};
    std::string Animation;  // a trigger
    RECORD(EventTypeListener)
  };
  void OnEvent(const std::string& eventType, const Engine::ValueList& evtParams);
  void HandleCreation() override;

 private:
  std::vector<EventTypeListener> _eventList;
  Engine::Ref<Engine::Animator> _animator;
  DESCRIBED(PointerEventListener)
};

}  // namespace Morvent
