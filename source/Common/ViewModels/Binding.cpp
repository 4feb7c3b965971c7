#include "source/Common/ViewModels/Binding.h"

#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

DESCRIBE(Binding, Engine::Component, _bindingProperty);

void Binding::HandleEnable() { CheckAndSetupBinding(); }

void Binding::HandleSceneStart() { CheckAndSetupBinding(); }

void Binding::HandleDestruction() { DetachBinding(); }

std::optional<Binding::BindingInfo> Binding::GetPropertyBindingByName() const {
  return GetPropertyBindingByName(Owner(), _bindingProperty);
}

std::optional<Binding::BindingInfo> Binding::GetPropertyBindingByName(Engine::Ref<Engine::SceneObject> bindingRoot,
                                                                      std::string_view propertyBindingName) {
  if (propertyBindingName.empty()) return std::nullopt;
  std::optional<BindingInfo> found;
  for (; bindingRoot && !found; bindingRoot = bindingRoot->Parent()) {
    bindingRoot->ReadComponents([&](Engine::Component& component) {
      auto* viewModel = found ? nullptr : dynamic_cast<Quib::ViewModel*>(&component);
      if (!viewModel) return;
      if (auto* property = viewModel->GetPropertyBinding(propertyBindingName)) found = {viewModel, property};
    });
  }
  return found;
}

void Binding::SetupBinding() {
  DetachBinding();
  _bindingInfo = GetPropertyBindingByName();
  if (!_bindingInfo) return;
  _pendingAttachBinding = false;
  IPropertyBinding& property = *_bindingInfo->PropertyBinding;
  property.OnPropertyChanged.Add(Engine::Bind<&Binding::OnPropertyBindingValueChanged>(this));
  SetValue(property.UntypedValue());
}

void Binding::CheckAndSetupBinding() {
  if (_pendingAttachBinding) SetupBinding();
}

void Binding::DetachBinding() {
  // The property exists until its view model's memory is freed.
  if (!_bindingInfo || _bindingInfo->ViewModel.GetLife()->IsGone()) return;
  _bindingInfo->PropertyBinding->OnPropertyChanged.Remove(Engine::Bind<&Binding::OnPropertyBindingValueChanged>(this));
}

void Binding::SetUIActive(bool active) {
  if (!active) {
    DetachBinding();
  } else if (!_hasActivatedOnce) {
    _hasActivatedOnce = true;
    HandleCreation();
    CheckAndSetupBinding();
  }
}

std::string_view Binding::_bindingPropertyName() const {
  return std::string_view(_bindingProperty).substr(_bindingProperty.rfind('.') + 1);
}

Engine::Ref<ViewModel> Binding::_viewModel() const { return _bindingInfo ? _bindingInfo->ViewModel : nullptr; }

}  // namespace Quib
