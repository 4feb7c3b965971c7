#pragma once

#include "source/Common/ViewModels/Binding.h"

namespace Morvent {
class ChangeStateComponent;
}

namespace Quib {

// Whether the button on its object leads to another screen.
class ChangeStateInteractiveBinding : public Binding {
 public:
  bool Inverse = false;
  void HandleCreation() override;
  void SetValue(const Engine::Any& value) override;

 private:
  Engine::Ref<Morvent::ChangeStateComponent> _stateComp;
  DESCRIBED(ChangeStateInteractiveBinding)
};

}  // namespace Quib
