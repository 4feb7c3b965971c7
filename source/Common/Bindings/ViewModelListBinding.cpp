#include "source/Common/Bindings/ViewModelListBinding.h"

#include "engine/ui/Layout.h"
#include "source/Common/Bindings/ListItem.h"
#include "source/Common/Bindings/ListValue.h"

namespace Quib {

DESCRIBE(ViewModelListBinding, Binding, _layoutGroup, _sizeFitter, _viewModelList, _keepObjectsEnabled,
         _loadingItemDelay, _setOnlyEnabled, _expandListOnDemand);

// ---- Life

void ViewModelListBinding::CheckAndSetupBinding() {
  ObservedBinding::CheckAndSetupBinding();
  if (!_viewModel()) return;
  _viewModel()->OnHideEvent.Remove(Engine::Bind<&ViewModelListBinding::OnHideEvent>(this));
  _viewModel()->OnHideEvent.Add(Engine::Bind<&ViewModelListBinding::OnHideEvent>(this));
}

void ViewModelListBinding::HandleEnable() {
  if (!_valWhenEnabled.IsNone()) SetValue(std::exchange(_valWhenEnabled, {}));
  ObservedBinding::HandleEnable();
  SetLayouts(true);
  if (!_viewModelList.empty() && !_showingItems) StartLoadWithDelayCR();
}

void ViewModelListBinding::HandleDisable() { StopCoroutinesAndHideAllViewModels(); }

void ViewModelListBinding::HandleDestruction() {
  ObservedBinding::HandleDestruction();
  StopCoroutinesAndHideAllViewModels();
}

void ViewModelListBinding::SetLayouts(bool enabled) {
  if (_sizeFitter) _sizeFitter->SetEnabled(enabled);
  if (_layoutGroup) _layoutGroup->SetEnabled(enabled);
}

// ---- Showing

void ViewModelListBinding::SetValue(const Engine::Any& value) {
  if (_setOnlyEnabled && !IsActiveAndEnabled()) {
    _valWhenEnabled = value;
    return;
  }
  if (!IsList(value)) return;
  _bindingsData.clear();
  for (size_t i = 0; i < value.Count(); ++i) _bindingsData.push_back(value[i]);
  StopCoroutinesAndHideAllViewModels();
  StartLoadWithDelayCR();
}

void ViewModelListBinding::StartLoadWithDelayCR() {
  if (IsActiveAndEnabled()) _delayedCr = StartRoutine(LoadWithDelay());
}

Engine::Routine ViewModelListBinding::LoadWithDelay() {
  _showingItems = true;
  size_t shown = 0;
  for (const Engine::Any& data : std::vector(_bindingsData)) {
    if (_loadingItemDelay > 0) co_await Engine::Seconds(_loadingItemDelay);
    if (ShowItem(shown, data)) ++shown;
    SetLayouts(true);
  }
  co_await Engine::NextFrame();
  SetLayouts(false);
}

bool ViewModelListBinding::ShowItem(size_t index, const Engine::Any& data) {
  if (index >= _viewModelList.size() && _expandListOnDemand && !_viewModelList.empty() && _viewModelList.front()) {
    _viewModelList.push_back(Engine::Copy(*_viewModelList.front(), Owner()));
  }
  const auto viewModel = index < _viewModelList.size() ? _viewModelList[index] : nullptr;
  if (!viewModel) return false;
  viewModel->Owner().SetActive(true);
  TellItem(*viewModel, &ViewModel::SetData, data);
  TellItem(*viewModel, &ViewModel::OnShow);
  return true;
}

void ViewModelListBinding::StopCoroutinesAndHideAllViewModels() {
  StopRoutine(_delayedCr);
  OnHideEvent();
}

void ViewModelListBinding::OnHideEvent() {
  _showingItems = false;
  for (const auto& viewModel : std::vector(_viewModelList)) {
    if (!viewModel || !viewModel->Owner().IsActive()) continue;
    TellItem(*viewModel, &ViewModel::OnHide);
    if (!_keepObjectsEnabled) viewModel->Owner().SetActive(false);
  }
}

}  // namespace Quib
