#pragma once

#include "source/Common/Bindings/ClickBinding.h"
#include "source/Common/ViewModels/Binding.h"

namespace Quib {

// Puts the toggle on its object into the bound group.
class ToggleGroupBinding : public Binding {
 public:
  void HandleCreation() override;
  void SetValue(const Engine::Any& value) override;

 private:
  Engine::Ref<Engine::Toggle> _toggle;
  DESCRIBED(ToggleGroupBinding)
};

// A tap that counts runs the command and switches a toggle on, never off.
class ToggleCommandBinding : public ClickBinding {
 public:
  void OnPointerClick(const Engine::PointerEvent& eventData) override;

 private:
  Engine::Ref<Engine::Toggle> _toggle;
  DESCRIBED(ToggleCommandBinding)
};

}  // namespace Quib
