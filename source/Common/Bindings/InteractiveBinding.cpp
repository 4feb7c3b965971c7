#include "source/Common/Bindings/InteractiveBinding.h"

#include <algorithm>

#include "engine/ui/Controls.h"

namespace Quib {

DESCRIBE(InteractiveBinding, Binding, _inverse, _useAndConditionIfMoreThanOneBinding);
DESCRIBE(RaycastTargetBinding, Binding, _inverse, _graphic);

void InteractiveBinding::SetValue(const Engine::Any& value) {
  auto control = Owner().Find<Engine::Control>();
  if (!value.Is<bool>() || !control) return;
  _currentValueState = value.ToBool();
  if (_useAndConditionIfMoreThanOneBinding && _otherBindings.empty()) {
    for (InteractiveBinding* binding : Owner().FindAll<InteractiveBinding>()) _otherBindings.push_back(binding);
  }
  control->Interactable =
      _useAndConditionIfMoreThanOneBinding ? CheckOtherBindingsActive(_otherBindings) : IsEffective();
}

bool InteractiveBinding::CheckOtherBindingsActive(const std::vector<Engine::Ref<InteractiveBinding>>& bindings) {
  return std::ranges::all_of(bindings, [](const auto& binding) { return !binding || binding->IsEffective(); });
}

void RaycastTargetBinding::SetValue(const Engine::Any& value) {
  if (!value.Is<bool>()) return;
  const bool isActive = value.ToBool() != _inverse;
  if (!_graphic) _graphic = Owner().Find<Engine::Graphic>();
  if (_graphic) _graphic->ReceivesPointer = isActive;
  if (auto control = Owner().Find<Engine::Control>()) control->Interactable = isActive;
}

}  // namespace Quib
