#include "framework/UI/StateDebugComponent.h"

#include "engine/core/Log.h"
#include "framework/UI/UIManager.h"

namespace Morvent {

DESCRIBE(StateDebugButton, Engine::Component, _stateToggle, _buttonText, _onButtonTextChange);
DESCRIBE(DisableLayerDebugComponent, StateDebugButton);
DESCRIBE(ChangeStateDebugComponent, StateDebugButton);

void StateDebugButton::HandleCreation() {
  const char* missing = !_stateToggle                                              ? "State Toggle not serialized"
                        : !_buttonText && _onButtonTextChange.AuthoredCount() == 0 ? "State Text not serialized"
                                                                                   : nullptr;
  if (missing) {
    Engine::Log::Error(missing, this);
    Engine::Destroy(this);
    return;
  }
  _stateToggle->SetIsOn(false);
}

void StateDebugButton::Show(const std::string& text, bool isOn) {
  if (!_stateToggle) return;
  _stateToggle->Changed.Clear();
  if (_buttonText) _buttonText->Text = text;
  _onButtonTextChange.Raise(text);
  _stateToggle->SetIsOn(isOn);
  _stateToggle->Changed.Add(Engine::Bind<&StateDebugButton::OnToggleStateChangedEvent>(this));
}

void DisableLayerDebugComponent::OnToggleStateChangedEvent(bool toggleState) {
  if (toggleState) UIManager::Instance().DisableLayer(_stateIndex);
}

void ChangeStateDebugComponent::OnToggleStateChangedEvent(bool toggleState) {
  if (toggleState) UIManager::Instance().ChangeState(_stateIndex);
}

}  // namespace Morvent
