#pragma once

#include <string>
#include <vector>

#include "engine/animation/Animator.h"
#include "framework/UI/Extension/Unused/PointerEventDispatcher.h"

namespace Morvent {

// Sets a trigger of its object's animator when a named pointer event occurs on another object.
class PointerEventListener : public Engine::Component {
 public:
  struct EventTypeListener {
    std::string EventType;
    EPointerEventType PointerEventType{};
    std::string Animation;  // name of the trigger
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
