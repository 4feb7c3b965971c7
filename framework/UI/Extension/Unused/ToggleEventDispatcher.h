#pragma once

#include <string>

#include "engine/ui/Controls.h"

namespace Morvent {

// Turns each change of its object's toggle into a named event, silent changes too.
class ToggleEventDispatcher : public Engine::Component {
 public:
  void OnValueChanged(bool isOn);
  void HandleCreation() override;
  void HandleFrame() override;

 private:
  std::string _eventType;
  Engine::Ref<Engine::Toggle> _toggle;
  bool _isOn = false;  // as last told
  DESCRIBED(ToggleEventDispatcher)
};

}  // namespace Morvent
