#pragma once

#include "source/Common/Bindings/CommandBinding.h"

namespace Quib {

// The command runs when an event of the scene calls this.
class InvokableCommandBinding : public CommandBinding {
 public:
  void InvokeMethod() { Invoke(); }
  DESCRIBED(InvokableCommandBinding)
};

}  // namespace Quib
