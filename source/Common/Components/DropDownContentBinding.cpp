#include "source/Common/Components/DropDownContentBinding.h"

#include "engine/ui/Controls.h"

namespace Quib {

DESCRIBE(DropDownContentBinding, Binding);

void DropDownContentBinding::HandleCreation() { _dropdown = Owner().Find<Engine::DropDown>(); }

void DropDownContentBinding::SetValue(const Engine::Any& value) {
  const auto* options = value.As<std::vector<std::string>>();
  if (_dropdown && options) _dropdown->Options = *options;
}

}  // namespace Quib
