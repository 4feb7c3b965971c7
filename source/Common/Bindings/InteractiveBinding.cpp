/*
 * Makes the control on its object usable or not by a flag, alone or only if all such bindings on
 * the object agree.
 */
#include "source/Common/Bindings/InteractiveBinding.h"

#include <algorithm>

#include "engine/ui/Controls.h"

namespace Quib {

DESCRIBE(InteractiveBinding, Binding, _inverse, _useAndConditionIfMoreThanOneBinding);

void InteractiveBinding::SetValue(const Engine::Any& value) {
  auto control = Owner().Find<Engine::Control>();
  if (!value.Is<bool>() || !control) return;
  _currentValueState = value.ToBool();
  // The list includes this binding and is kept once filled, so bindings added later don't count.
  if (_useAndConditionIfMoreThanOneBinding && _otherBindings.empty()) {
    for (InteractiveBinding* binding : Owner().FindAll<InteractiveBinding>()) _otherBindings.push_back(binding);
  }
  control->Interactable =
      _useAndConditionIfMoreThanOneBinding ? CheckOtherBindingsActive(_otherBindings) : IsEffective();
}

bool InteractiveBinding::CheckOtherBindingsActive(const std::vector<Engine::Ref<InteractiveBinding>>& bindings) {
  // A binding without a value yet counts as false, so unless inverted it blocks the control.
  // Bindings that are gone don't block.
  return std::ranges::all_of(bindings, [](const auto& binding) { return !binding || binding->IsEffective(); });
}

}  // namespace Quib
