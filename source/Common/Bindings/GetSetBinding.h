#pragma once

#include "engine/ui/Controls.h"
#include "source/Common/ViewModels/Binding.h"

namespace Quib {

// Reads a value from a view model above it, and writes it back, with a pair of functions Get… and Set…:
//   Engine::Any GetQuality(); void SetQuality(const Engine::Any& value);
class GetSetBinding : public Binding {
 public:
  void HandleCreation() override;
  void SendValue(const Engine::Any& value);

 private:
  std::string _methodName;  // without Get and Set
  const Engine::NamedOperation* _getMethodInfo = nullptr;
  const Engine::NamedOperation* _setMethodInfo = nullptr;
  Engine::Ref<ViewModel> _selectedViewModel;  // the outermost that has both
  DESCRIBED(GetSetBinding)
};

// The chosen option of the drop-down on its object, as an index.
class DropDownOptionBinding : public GetSetBinding, public Engine::ISelectHandler {
 public:
  void HandleCreation() override;
  void SetValue(const Engine::Any& value) override;
  void HandleSelect(Engine::PointerEvent& event) override;  // also when its list closes

 private:
  int32_t _value = 0;
  Engine::Ref<Engine::DropDown> _dropdown;
  DESCRIBED(DropDownOptionBinding)
};

}  // namespace Quib
