/*
 * Connects toggles to bound values and clicks: one binding sets the state from a bool, one puts
 * the toggle into a bound group, and one switches its toggle on after the click has gone through
 * ClickBinding.
 */
#include "source/Common/Bindings/ToggleBindings.h"

namespace Quib {

DESCRIBE(ToggleBinding, Binding, _invert);
DESCRIBE(ToggleGroupBinding, Binding);
DESCRIBE(ToggleCommandBinding, ClickBinding, _toggle);

void ToggleBinding::HandleCreation() { _toggle = Owner().Find<Engine::Toggle>(); }

void ToggleBinding::SetValue(const Engine::Any& value) {
  if (_toggle && value.Is<bool>()) _toggle->SetIsOn(value.ToBool() != _invert);
}

void ToggleGroupBinding::HandleCreation() { _toggle = Owner().Find<Engine::Toggle>(); }

void ToggleGroupBinding::SetValue(const Engine::Any& value) {
  auto* group = value.As<Engine::ToggleGroup>();
  if (_toggle && group) _toggle->Group = group;
}

void ToggleCommandBinding::OnPointerClick(const Engine::PointerEvent& eventData) {
  ClickBinding::OnPointerClick(eventData);
  // Only ever switches on, so a second click does not switch it off.
  if (_clickAvailable && _toggle) _toggle->SetIsOn(true);
}

}  // namespace Quib
