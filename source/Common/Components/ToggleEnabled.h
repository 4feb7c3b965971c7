#pragma once

#include "engine/ui/Controls.h"

namespace Quib {

// Enables and disables a button.
class ToggleEnabled : public Engine::Component {
 public:
  Engine::Ref<Engine::Button> Target;
  void ToggleNow();  // enables it
  void Toggle();     // changes its state
  DESCRIBED(ToggleEnabled)
};

}  // namespace Quib
