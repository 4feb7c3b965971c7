#pragma once

#include "source/Common/Bindings/CommandBinding.h"

namespace Quib {

// The command runs when the object is released after it was held: the hold binding beside it says so.
class ReleaseBinding : public CommandBinding {
 public:
  void OnPointerUp() { Invoke(); }
  DESCRIBED(ReleaseBinding)
};

}  // namespace Quib
