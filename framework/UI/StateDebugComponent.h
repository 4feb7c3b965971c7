#pragma once

#include <string>

#include "engine/ui/Controls.h"

namespace Morvent {

// Base class of all buttons in the debug overlay: a toggle with a text.
class StateDebugButton : public Engine::Component {
 public:
  void HandleCreation() override;

 protected:
  virtual void OnToggleStateChangedEvent(bool toggleState) = 0;
  void Show(const std::string& text, bool isOn);  // doesn't trigger a click

 private:
  Engine::Ref<Engine::Toggle> _stateToggle;
  Engine::Ref<Engine::Label> _buttonText;
  Engine::AuthoredEvent<const std::string&> _onButtonTextChange;
  DESCRIBED(StateDebugButton)
};

template <class T>
class StateDebugComponent : public StateDebugButton {
 public:
  void Config(const T& componentIndex, const std::string& componentText, bool stateActive) {
    _stateIndex = componentIndex;
    Show(componentText, stateActive);
  }

 protected:
  T _stateIndex{};  // the state or layer that the button belongs to
};

class DisableLayerDebugComponent : public StateDebugComponent<int32_t> {
  void OnToggleStateChangedEvent(bool toggleState) override;
  DESCRIBED(DisableLayerDebugComponent)
};

class ChangeStateDebugComponent : public StateDebugComponent<std::string> {
  void OnToggleStateChangedEvent(bool toggleState) override;
  DESCRIBED(ChangeStateDebugComponent)
};

}  // namespace Morvent
