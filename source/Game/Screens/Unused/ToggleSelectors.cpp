#include "source/Game/Screens/Unused/ToggleSelectors.h"

#include <algorithm>

#include "framework/UI/UIManager.h"
#include "source/Game/Screens/UIManagerUtils.h"

namespace Quib {

DESCRIBE(ClickBasedToggleSelector, Engine::Component, _togglesList, _defaultToggleSelection);
DESCRIBE(UIStateToggleInfo, void, State, Toggle);
DESCRIBE(UIStateBasedToggleSelector, Engine::Component, _refreshOnStateChange, _togglesList);

// ---- By click

void ClickBasedToggleSelector::HandleEnable() {
  for (const auto& toggle : _togglesList) {
    if (toggle && _defaultToggleSelection) toggle->SetIsOn(toggle == _defaultToggleSelection);
  }
  for (const auto& toggle : _togglesList) {
    _listeners.emplace_back(Engine::Bind(this, [this, toggle](bool isOn) { HandleChanged(toggle, isOn); }));
    if (toggle) toggle->Changed.Add(_listeners.back());
  }
}

void ClickBasedToggleSelector::HandleDisable() {
  for (size_t i = 0; i < _listeners.size(); ++i) {
    if (_togglesList[i]) _togglesList[i]->Changed.Remove(_listeners[i]);
  }
  _listeners.clear();
}

void ClickBasedToggleSelector::HandleChanged(const Engine::Ref<Engine::Toggle>& changed, bool isOn) const {
  if (!isOn && _togglesList.size() != 2) return;
  for (const auto& toggle : _togglesList) {
    if (toggle && toggle != changed) toggle->SetIsOn(!isOn);
  }
}

// ---- By UI state

void UIStateBasedToggleSelector::HandleEnable() {
  if (_refreshOnStateChange) {
    Morvent::UIManager::Instance().OnAfterViewStateChange.Add(
        Engine::Bind<&UIStateBasedToggleSelector::HandleStateChanged>(this));
  }
  CheckToggle();
}

void UIStateBasedToggleSelector::HandleDisable() {
  Morvent::UIManager::Instance().OnAfterViewStateChange.Remove(
      Engine::Bind<&UIStateBasedToggleSelector::HandleStateChanged>(this));
}

void UIStateBasedToggleSelector::CheckToggle() {
  const auto shown = std::ranges::find_if(
      _togglesList, [](const UIStateToggleInfo& entry) { return UIManagerUtils::IsAtUIState(entry.State); });
  if (shown == _togglesList.end()) return;
  for (const UIStateToggleInfo& entry : _togglesList) {
    if (entry.Toggle) entry.Toggle->SetIsOn(entry.Toggle == shown->Toggle);
  }
}

}  // namespace Quib
