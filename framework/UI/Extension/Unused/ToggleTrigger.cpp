#include "framework/UI/Extension/Unused/ToggleTrigger.h"

#include <algorithm>

#include "engine/core/Log.h"

namespace Morvent {

DESCRIBE(ToggleTrigger, Engine::Component);

void ToggleTrigger::HandleCreation() {
  _toggle = Owner().Find<Engine::Toggle>();
  if (!_toggle) return Engine::Log::Error("Unable to find a Toggle", this);
  _animator = Owner().Find<Engine::Animator>();
  if (!_animator) return Engine::Log::Error("Unable to find a Animator", this);
  auto parameters = _animator->Parameters();
  if (std::ranges::find(parameters, "isOn", &Engine::AnimatorParameter::Name) == parameters.end()) {
    Engine::Log::Error("Could not find IsOn parameter on animator", this);
  }
  _toggle->Changed.Add(Engine::Bind<&ToggleTrigger::OnValueChanged>(this));
}

void ToggleTrigger::HandleFrame() {
  if (_toggle) OnValueChanged(_toggle->IsOn());
}

void ToggleTrigger::OnValueChanged(bool isOn) {
  if (_animator && _animator->IsInitialized()) _animator->SetBool("isOn", isOn);
}

}  // namespace Morvent
