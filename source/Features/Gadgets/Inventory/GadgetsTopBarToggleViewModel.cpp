#include "source/Features/Gadgets/Inventory/GadgetsTopBarToggleViewModel.h"

#include "engine/ui/UiRect.h"
#include "framework/UI/UIManager.h"
#include "source/Common/Localization/Localized.h"
#include "source/Features/Gadgets/GadgetService.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Morvent::UIManager;
using UIStateMapForTopBar = GadgetsTopBarToggleManager::UIStateMapForTopBar;

// ---- GadgetsTopBarToggleManager

DESCRIBE(GadgetsTopBarToggleManager::UIStateMapForTopBar, void, UIState, Position, CurrentToggleState);
DESCRIBE(GadgetsTopBarToggleManager, Engine::Component, _toggleOnUIStatesMap, _toggle);

UIStateMapForTopBar* GadgetsTopBarToggleManager::GetCurrentUIStateMap() {
  const auto find = [this](const std::string& state) {
    return std::ranges::find(_toggleOnUIStatesMap, state, &UIStateMapForTopBar::UIState);
  };
  auto states = UIManager::Instance().CurrentStates();
  std::erase_if(states, [&](const std::string& state) { return find(state) == _toggleOnUIStatesMap.end(); });
  return states.empty() ? nullptr : &*find(UIManagerUtils::GetStateOnHigherLayer(states));
}

void GadgetsTopBarToggleManager::RefreshUI() {
  const auto* state = GetCurrentUIStateMap();
  if (!state) return;
  if (_toggle) _toggle->AnchoredPosition = state->Position;
  OnRefresh.Raise(*state);
}

void GadgetsTopBarToggleManager::HandleEnable() {
  UIManager::Instance().OnAfterViewStateChange.Add(
      Engine::Bind<&GadgetsTopBarToggleManager::HandleViewStateChange>(this));
  RefreshUI();
}
void GadgetsTopBarToggleManager::HandleDisable() {
  UIManager::Instance().OnAfterViewStateChange.Remove(
      Engine::Bind<&GadgetsTopBarToggleManager::HandleViewStateChange>(this));
}
void GadgetsTopBarToggleManager::HandleViewStateChange(const std::string&, const std::string&, int32_t,
                                                       const Engine::Any&) {
  RefreshUI();
}

// ---- GadgetsTopBarToggleViewModel

DESCRIBE(GadgetsTopBarToggleViewModel, ViewModel, ShowToggleButton, IsOn, ToggleLabel, ToggleClick,
         _gadgetsTopBarToggleManager);

Engine::Event<bool> GadgetsTopBarToggleViewModel::OnToggleChanged;
static Engine::Ref<GadgetsTopBarToggleViewModel> _instance;  // the switch that exists now

static UIStateMapForTopBar* CurrentState(const Engine::Ref<GadgetsTopBarToggleManager>& manager) {
  return manager ? manager->GetCurrentUIStateMap() : nullptr;
}

bool GadgetsTopBarToggleViewModel::GetToggleState() {
  const auto* state = _instance ? CurrentState(_instance->_gadgetsTopBarToggleManager) : nullptr;
  return state && state->CurrentToggleState;
}

void GadgetsTopBarToggleViewModel::HandleCreation() {
  ViewModel::HandleCreation();
  if (_instance) {
    Engine::Destroy(Owner());
  } else {
    _instance = this;
  }
}

void GadgetsTopBarToggleViewModel::OnShow() {
  ViewModel::OnShow();
  const auto gadgets = The<GadgetService>();
  ShowToggleButton = gadgets && gadgets->HasGadgetsFeature();
  if (!_gadgetsTopBarToggleManager) return;
  _gadgetsTopBarToggleManager->OnRefresh.Add(Engine::Bind<&GadgetsTopBarToggleViewModel::Show>(this));
  if (const auto* state = CurrentState(_gadgetsTopBarToggleManager)) Show(*state);
}
void GadgetsTopBarToggleViewModel::OnHide() {
  if (_gadgetsTopBarToggleManager) {
    _gadgetsTopBarToggleManager->OnRefresh.Remove(Engine::Bind<&GadgetsTopBarToggleViewModel::Show>(this));
  }
  ViewModel::OnHide();
}

void GadgetsTopBarToggleViewModel::ToggleClick() {
  auto* state = CurrentState(_gadgetsTopBarToggleManager);
  if (!state) return;
  state->CurrentToggleState = !state->CurrentToggleState;
  Show(*state);
}

void GadgetsTopBarToggleViewModel::Show(const UIStateMapForTopBar& state) {
  IsOn = state.CurrentToggleState;
  ToggleLabel = Localized(state.CurrentToggleState ? "label_on" : "label_off");
  OnToggleChanged.Raise(state.CurrentToggleState);
}

}  // namespace Quib
