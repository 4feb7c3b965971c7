/*
 * Enables or disables the referenced component by a flag; with _inverse, true disables it. Without
 * a component nothing happens.
 */
#include "source/Common/Bindings/ComponentActivatorBinding.h"

namespace Quib {

DESCRIBE(ComponentActivatorBinding, Binding, _component, _inverse);

void ComponentActivatorBinding::SetValue(const Engine::Any& value) { Activate(value.ToBool()); }

void ComponentActivatorBinding::Activate(bool isActive) {
  if (_component) _component->SetEnabled(isActive != _inverse);
}

}  // namespace Quib
