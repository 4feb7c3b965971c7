#pragma once

#include "engine/ui/Controls.h"

namespace Quib {

// A toggle that a click leaves as it is: whoever acts on the click switches it.
class ManualFeedbackToggle : public Engine::Toggle {
 public:
  void HandleClick(Engine::PointerEvent&) override {}
  DESCRIBED(ManualFeedbackToggle)
};

}  // namespace Quib
