#pragma once

#include <string>
#include <vector>

#include "engine/animation/Animator.h"
#include "engine/core/Log.h"
#include "engine/ui/Controls.h"
#include "framework/UI/Extension/Unused/UIEventSystem.h"

namespace Morvent {

// The reaction to a named toggle event, for on and off.
struct EventTypeListener {
  std::string EventType;
};
template <class T>
struct TypedEventTypeListener : EventTypeListener {
  T OnBehavior{}, OffBehavior{};
};
struct EventTypeListenerString : TypedEventTypeListener<std::string> {  // animator triggers
  RECORD(EventTypeListenerString)
};
ENUM(EToggleBehavior, NONE = 0, ON = 1, OFF = 2);
struct EventTypeListenerToggleBehaviour : TypedEventTypeListener<EToggleBehavior> {
  RECORD(EventTypeListenerToggleBehaviour)
};

// Lets the T on its object follow toggles elsewhere.
template <class T, class TL>
class ToggleEventListener : public Engine::Component {
 public:
  void HandleCreation() override {
    _target = Owner().template Find<T>();
    if (!_target) {
      Engine::Log::Error("Unable to find a " + Engine::TypeName<T>(), this);
      Engine::Destroy(this);
      return;
    }
    for (const TL& entry : _eventList) {
      if (entry.EventType.empty()) continue;
      UIEventSystem::Instance().AddEventListener(entry.EventType,
                                                 Engine::Bind<&ToggleEventListener::OnToggleEvent>(this));
    }
  }
  void OnToggleEvent(const std::string& eventType, const Engine::ValueList& evtParams) {
    const bool* isOn = evtParams.empty() ? nullptr : evtParams[0].As<bool>();
    if (!_target || !isOn) return;
    for (const TL& entry : _eventList) {
      if (entry.EventType != eventType) continue;
      if (*isOn) {
        ExecuteOnBehaviour(entry);
      } else {
        ExecuteOffBehaviour(entry);
      }
    }
  }

 protected:
  virtual void ExecuteOffBehaviour(const TL& entry) = 0;
  virtual void ExecuteOnBehaviour(const TL& entry) = 0;

  std::vector<TL> _eventList;
  Engine::Ref<T> _target;
};

class ToggleEventListenerOnAnimator : public ToggleEventListener<Engine::Animator, EventTypeListenerString> {
 protected:
  void ExecuteOffBehaviour(const EventTypeListenerString& entry) override { SetTrigger(entry.OffBehavior); }
  void ExecuteOnBehaviour(const EventTypeListenerString& entry) override { SetTrigger(entry.OnBehavior); }

 private:
  void SetTrigger(const std::string& trigger);
  DESCRIBED(ToggleEventListenerOnAnimator)
};

class ToggleEventListenerOnToggle : public ToggleEventListener<Engine::Toggle, EventTypeListenerToggleBehaviour> {
 protected:
  void ExecuteOffBehaviour(const EventTypeListenerToggleBehaviour& entry) override { Switch(entry.OffBehavior); }
  void ExecuteOnBehaviour(const EventTypeListenerToggleBehaviour& entry) override { Switch(entry.OnBehavior); }

 private:
  void Switch(EToggleBehavior behaviour);
  DESCRIBED(ToggleEventListenerOnToggle)
};

}  // namespace Morvent
