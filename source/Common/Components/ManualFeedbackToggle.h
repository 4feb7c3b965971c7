#pragma once

#include "engine/ui/Controls.h"

namespace Quib {

// A toggle that doesn't change when it is clicked. The code that handles the click changes it.
class ManualFeedbackToggle : public Engine::Toggle {
 public:
  void HandleClick(Engine::PointerEvent&) override {}
  DESCRIBED(ManualFeedbackToggle)
};

}  // namespace Quib
