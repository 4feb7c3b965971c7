#pragma once

#include "source/Common/Util/Unused/EngineEvents.h"

namespace Quib {

// Calls authored events when its object is activated or deactivated.
class ObjectActivationListener : public Engine::Component {
 public:
  void HandleEnable() override { _setActive.Raise(true); }
  void HandleDisable() override { _setActive.Raise(false); }

 private:
  EngineEventBool _setActive;
  DESCRIBED(ObjectActivationListener)
};

}  // namespace Quib
