#pragma once

#include "engine/ui/Controls.h"

namespace Quib {

// Whether a button can be used.
class ToggleEnabled : public Engine::Component {
 public:
  Engine::Ref<Engine::Button> Target;
  void ToggleNow();  // on
  void Toggle();     // the other way round
  DESCRIBED(ToggleEnabled)
};

}  // namespace Quib
