/*
 * Joins toggles to bound groups and to clicks; a value that isn't a group leaves the toggle's
 * group unchanged.
 */
#include "source/Common/Bindings/Unused/ToggleBindings.h"

namespace Quib {

DESCRIBE(ToggleGroupBinding, Binding);
DESCRIBE(ToggleCommandBinding, ClickBinding, _toggle);

void ToggleGroupBinding::HandleCreation() { _toggle = Owner().Find<Engine::Toggle>(); }

void ToggleGroupBinding::SetValue(const Engine::Any& value) {
  auto* group = value.As<Engine::ToggleGroup>();
  if (_toggle && group) _toggle->Group = group;
}

void ToggleCommandBinding::OnPointerClick(const Engine::PointerEvent& eventData) {
  // Comes first, so that _clickAvailable is read as it stands after the base class has handled the
  // click.
  ClickBinding::OnPointerClick(eventData);
  if (_clickAvailable && _toggle) _toggle->SetIsOn(true);
}

}  // namespace Quib
