#pragma once

#include "source/Common/Bindings/ClickBinding.h"
#include "source/Common/ViewModels/Binding.h"

namespace Quib {

// Switches the toggle on its object by a flag.
class ToggleBinding : public Binding {
 public:
  void HandleCreation() override;
  void SetValue(const Engine::Any& value) override;

 private:
  bool _invert = false;
  Engine::Ref<Engine::Toggle> _toggle;
  DESCRIBED(ToggleBinding)
};

}  // namespace Quib
