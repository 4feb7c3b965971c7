#pragma once

#include <vector>

#include "source/Common/ViewModels/Binding.h"

namespace Quib {

// Whether the player can use the control on its object. Several on one object may have to agree.
class InteractiveBinding : public Binding {
 public:
  void SetValue(const Engine::Any& value) override;
  static bool CheckOtherBindingsActive(const std::vector<Engine::Ref<InteractiveBinding>>& bindings);

 private:
  bool IsEffective() const { return _currentValueState != _inverse; }

  bool _inverse = false;
  bool _useAndConditionIfMoreThanOneBinding = false;
  bool _currentValueState = false;
  std::vector<Engine::Ref<InteractiveBinding>> _otherBindings;  // all bindings of the object; found when first needed
  DESCRIBED(InteractiveBinding)
};

}  // namespace Quib
