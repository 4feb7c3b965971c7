/*
 * Finds a view model with a matching pair of functions at creation, shows what the getter returns
 * through SetValue, and passes later changes to the setter through SendValue. The drop-down
 * variant does this with the index of the chosen option.
 */
#include "source/Common/Bindings/GetSetBinding.h"

#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

DESCRIBE(GetSetBinding, Binding, _methodName);
DESCRIBE(DropDownOptionBinding, GetSetBinding);

void GetSetBinding::HandleCreation() {
  if (_methodName.empty()) return;
  for (Engine::Ref<Engine::SceneObject> object = Owner(); object; object = object->Parent()) {
    auto viewModel = object->Find<ViewModel>();
    if (!viewModel) continue;
    const auto* get = viewModel->GetType().FindOperation("Get" + _methodName);
    const auto* set = viewModel->GetType().FindOperation("Set" + _methodName);
    // The signatures must match exactly; otherwise the search goes on with the parent.
    if (!get || !get->Parameters.empty() || get->Result != typeid(Engine::Any)) continue;
    if (!set || set->Parameters != std::vector<std::type_index>{typeid(Engine::Any)} || set->Result != typeid(void)) {
      continue;
    }
    // The loop doesn't stop here, so a match further out replaces a nearer one.
    _selectedViewModel = viewModel;
    _getMethodInfo = get;
    _setMethodInfo = set;
  }
  if (_selectedViewModel) SetValue(_getMethodInfo->Call(*_selectedViewModel, {}));
}

void GetSetBinding::SendValue(const Engine::Any& value) {
  if (_selectedViewModel) _setMethodInfo->Call(*_selectedViewModel, {&value, 1});
}

void DropDownOptionBinding::HandleCreation() {
  // Must come before the base call, which already calls SetValue and needs the drop-down to show
  // the first value.
  _dropdown = Owner().Find<Engine::DropDown>();
  GetSetBinding::HandleCreation();
}

void DropDownOptionBinding::SetValue(const Engine::Any& value) {
  if (!value.IsNone() && !value.Is<int32_t>()) return;
  _value = int32_t(value.ToInt());
  if (_dropdown) _dropdown->SetValue(_value);
}

void DropDownOptionBinding::HandleSelect(Engine::PointerEvent&) {
  // Sends only a real change: with _value 2, closing the list on option 2 calls no setter.
  if (!_dropdown || _dropdown->Value() == _value) return;
  _value = _dropdown->Value();
  SendValue(_value);
}

}  // namespace Quib
