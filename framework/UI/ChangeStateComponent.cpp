#include "framework/UI/ChangeStateComponent.h"

#include <algorithm>

#include "framework/UI/UIManager.h"

namespace Morvent {

DESCRIBE(ChangeStateComponent, Engine::Component, _state, _possibleStateList, _dispatchClick, _dispatchOnEnable,
         _forceStateSync, Execute);

void ChangeStateComponent::HandleCreation() {
  _toggle = Owner().Find<Engine::Toggle>();
  _button = Owner().Find<Engine::Button>();
  _lastState = _state;
  UIManager::Instance().OnAfterViewStateChange.Add(Engine::Bind<&ChangeStateComponent::HandleStateChanged>(this));
}

void ChangeStateComponent::HandleEnable() {
  if (_dispatchOnEnable && !UIManager::Instance().CurrentStates().empty()) {
    UIManager::Instance().ChangeState(_lastState, _lastContext);
  }
}

void ChangeStateComponent::HandleStateChanged(const std::string&, const std::string& next, int32_t,
                                              const Engine::Any& context) {
  bool isListed = std::ranges::find(_possibleStateList, next) != _possibleStateList.end();
  if (isListed) {
    _lastState = next;
    _lastContext = context;
  }
  if (_dispatchClick && (isListed || next == _state) && Owner().IsActiveInScene()) ClickItself(next);
}

void ChangeStateComponent::ClickItself(const std::string& shownState) {
  _shownState = shownState;
  Engine::Finally end(Engine::Bind(this, [this] { _shownState.clear(); }));
  Engine::PointerEvent click;
  Engine::EventSystem::Send(Owner(), Engine::PointerKind::Click, click);
}

// Ignores the click that this component has sent itself for a state that is already active: entering it again would
// lose its context.
void ChangeStateComponent::HandleClick(Engine::PointerEvent& event) {
  if (event.Button == 0 && _lastState != _shownState) Execute();
}

void ChangeStateComponent::Execute() {
  bool canChange = _toggle ? _toggle->IsOn() && _toggle->IsInteractable() : !_button || _button->IsInteractable();
  if (canChange) UIManager::Instance().ChangeState(_lastState);
}

void ChangeStateComponent::HandleFrame() {
  if (!_forceStateSync || !_toggle || !_toggle->Group) return;
  const auto& states = UIManager::Instance().OrderedStates();
  bool isShown = std::ranges::find(states, _lastState) != states.end();
  if (isShown == _toggle->IsOn()) return;
  if (isShown) {
    _toggle->SetIsOn(true);
  } else {
    _toggle->Group->AllOff();
  }
}

}  // namespace Morvent
