#pragma once

#include "source/Common/ViewModels/Binding.h"

namespace Engine {
struct DropDown;
}

namespace Quib {

// The options of the drop-down on its object: a list of texts.
class DropDownContentBinding : public Binding {
 public:
  void HandleCreation() override;
  void SetValue(const Engine::Any& value) override;

 private:
  Engine::Ref<Engine::DropDown> _dropdown;
  DESCRIBED(DropDownContentBinding)
};

}  // namespace Quib
