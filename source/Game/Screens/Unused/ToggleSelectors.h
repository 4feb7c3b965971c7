#pragma once

#include <string>
#include <vector>

#include "engine/ui/Controls.h"
#include "framework/Components/StateMachineEventDispatcher.h"

namespace Quib {

// Of several toggles at most one is on. Of two always one is on: switching it off switches the other one on.
class ClickBasedToggleSelector : public Engine::Component {
 public:
  void HandleEnable() override;
  void HandleDisable() override;

 private:
  void HandleChanged(const Engine::Ref<Engine::Toggle>& changed, bool isOn) const;

  std::vector<Engine::Ref<Engine::Toggle>> _togglesList;
  Engine::Ref<Engine::Toggle> _defaultToggleSelection;   // on each time the screen comes
  std::vector<Engine::Callback<void(bool)>> _listeners;  // a listener for each toggle
  DESCRIBED(ClickBasedToggleSelector)
};

struct UIStateToggleInfo {
  std::string State;
  Engine::Ref<Engine::Toggle> Toggle;
  RECORD(UIStateToggleInfo)
};

// Switches on the toggle of the UI state that shows; of several the first in the list.
class UIStateBasedToggleSelector : public Engine::Component, public Morvent::IAnimatorStateExitHandler {
 public:
  void HandleEnable() override;
  void HandleDisable() override;
  void OnStateExit(Engine::Animator&, const Engine::StateInfo&, int32_t) override { CheckToggle(); }
  void CheckToggle();

 private:
  void HandleStateChanged(const std::string&, const std::string&, int32_t, const Engine::Any&) { CheckToggle(); }

  bool _refreshOnStateChange = false;
  std::vector<UIStateToggleInfo> _togglesList;
  DESCRIBED(UIStateBasedToggleSelector)
};

}  // namespace Quib
