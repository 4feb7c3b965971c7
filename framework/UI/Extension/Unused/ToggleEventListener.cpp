#include "framework/UI/Extension/Unused/ToggleEventListener.h"

namespace Morvent {

DESCRIBE(EventTypeListenerString, void, EventType, OnBehavior, OffBehavior);
DESCRIBE(EventTypeListenerToggleBehaviour, void, EventType, OnBehavior, OffBehavior);
DESCRIBE(ToggleEventListenerOnAnimator, Engine::Component, _eventList);
DESCRIBE(ToggleEventListenerOnToggle, Engine::Component, _eventList);

void ToggleEventListenerOnAnimator::SetTrigger(const std::string& trigger) {
  if (!trigger.empty() && _target->IsInitialized()) _target->SetTrigger(trigger);
}

void ToggleEventListenerOnToggle::Switch(EToggleBehavior behaviour) {
  if (behaviour != EToggleBehavior::NONE) _target->SetIsOn(behaviour == EToggleBehavior::ON);
}

}  // namespace Morvent
