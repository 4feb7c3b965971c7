/*
 * Sets a toggle from a bound bool, flipped by _invert; a value of another type leaves it
 * unchanged.
 */
#include "source/Common/Bindings/ToggleBinding.h"

namespace Quib {

DESCRIBE(ToggleBinding, Binding, _invert);

void ToggleBinding::HandleCreation() { _toggle = Owner().Find<Engine::Toggle>(); }

void ToggleBinding::SetValue(const Engine::Any& value) {
  if (_toggle && value.Is<bool>()) _toggle->SetIsOn(value.ToBool() != _invert);
}

}  // namespace Quib
