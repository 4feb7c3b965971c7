#pragma once

#include <string>

#include "engine/ui/Controls.h"

namespace Morvent {

// Raises a named event whenever its object's toggle changes, even if the change is silent.
class ToggleEventDispatcher : public Engine::Component {
 public:
  void OnValueChanged(bool isOn);
  void HandleCreation() override;
  void HandleFrame() override;

 private:
  std::string _eventType;
  Engine::Ref<Engine::Toggle> _toggle;
  bool _isOn = false;  // the value last reported
  DESCRIBED(ToggleEventDispatcher)
};

}  // namespace Morvent
