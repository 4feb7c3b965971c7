#pragma once

#include "source/Common/Bindings/CommandBinding.h"

namespace Quib {

// Calls a view model's operation at an event of a clip.
class AnimationEventDispatcherBinding : public CommandBinding {
 public:
  void Dispatch() { Invoke(); }
  DESCRIBED(AnimationEventDispatcherBinding)
};

}  // namespace Quib
