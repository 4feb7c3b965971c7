#include "framework/UI/Extension/Unused/ToggleEventDispatcher.h"

#include "engine/core/Log.h"
#include "framework/UI/Extension/Unused/UIEventSystem.h"

namespace Morvent {

DESCRIBE(ToggleEventDispatcher, Engine::Component, _eventType);

void ToggleEventDispatcher::HandleCreation() {
  _toggle = Owner().Find<Engine::Toggle>();
  if (!_toggle) {
    Engine::Log::Error("Unable to find a Toggle", this);
    return;
  }
  _toggle->Changed.Add(Engine::Bind<&ToggleEventDispatcher::OnValueChanged>(this));
  _isOn = _toggle->IsOn();
}

void ToggleEventDispatcher::HandleFrame() {
  if (_toggle) OnValueChanged(_toggle->IsOn());
}

void ToggleEventDispatcher::OnValueChanged(bool isOn) {
  if (std::exchange(_isOn, isOn) != isOn) UIEventSystem::Instance().DispatchEvent(_eventType, {isOn});
}

}  // namespace Morvent
