/*
 * Fills view models with the elements of a list in a routine, with an optional delay before each.
 * SetValue stores the elements, hides the old items and starts a fill; enabling can start one
 * again from the stored elements. Disabling and destruction stop the fill and hide the items,
 * while the hide event of the view model only hides them.
 */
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
  // Removing first keeps a repeated setup from adding the handler twice.
  _viewModel()->OnHideEvent.Remove(Engine::Bind<&ViewModelListBinding::OnHideEvent>(this));
  _viewModel()->OnHideEvent.Add(Engine::Bind<&ViewModelListBinding::OnHideEvent>(this));
}

void ViewModelListBinding::HandleEnable() {
  // The waiting value is emptied as it is taken, so the next enabling doesn't apply it again.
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
  // While inactive, the elements stay in _bindingsData until HandleEnable starts the fill.
  if (IsActiveAndEnabled()) _delayedCr = StartRoutine(LoadWithDelay());
}

// An item may set another list, or close this one, when it is notified. Then this fill ends.
Engine::Routine ViewModelListBinding::LoadWithDelay() {
  const int32_t fill = ++_fillCount;
  _showingItems = true;
  size_t shown = 0;
  // Loops over a copy, because an item's notification may lead to SetValue, which clears
  // _bindingsData.
  for (const Engine::Any& data : std::vector(_bindingsData)) {
    if (_loadingItemDelay > 0) co_await Engine::Seconds(_loadingItemDelay);
    if (const auto item = ItemAt(shown)) {
      ++shown;
      item->Owner().SetActive(true);
      if (fill == _fillCount) NotifyItem(*item, &ViewModel::SetData, data);
      if (fill == _fillCount) NotifyItem(*item, &ViewModel::OnShow);
      if (fill != _fillCount) co_return;
    }
    SetLayouts(true);
  }
  // The layouts stay on for one more frame after the last item, then go off.
  co_await Engine::NextFrame();
  SetLayouts(false);
}

Engine::Ref<ViewModel> ViewModelListBinding::ItemAt(size_t index) {
  // With two items and three elements, index 2 makes one copy. It stays in the list, so later
  // fills use it again.
  if (index >= _viewModelList.size() && _expandListOnDemand && !_viewModelList.empty() && _viewModelList.front()) {
    _viewModelList.push_back(Engine::Copy(*_viewModelList.front(), Owner()));
  }
  return index < _viewModelList.size() ? _viewModelList[index] : nullptr;
}

void ViewModelListBinding::StopCoroutinesAndHideAllViewModels() {
  // Raised before the items are hidden, so a fill whose own item led to this call ends once
  // control returns to it.
  ++_fillCount;
  StopRoutine(_delayedCr);
  OnHideEvent();
}

void ViewModelListBinding::OnHideEvent() {
  _showingItems = false;
  // A copy again, since OnHide may set off a fill that adds to the list.
  for (const auto& viewModel : std::vector(_viewModelList)) {
    if (!viewModel || !viewModel->Owner().IsActive()) continue;
    NotifyItem(*viewModel, &ViewModel::OnHide);
    if (!_keepObjectsEnabled) viewModel->Owner().SetActive(false);
  }
}

}  // namespace Quib
