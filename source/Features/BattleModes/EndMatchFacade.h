#pragma once

#include "engine/core/Object.h"

namespace Quib {

// The screen at the end of a battle.
class EndMatchFacade : public Engine::Object {
 public:
  bool IsOnEndMatch = false;  // it has been set up and not been left yet
  void ResetIsOnEndMatch() { IsOnEndMatch = false; }

 protected:
  EndMatchFacade() = default;
};

}  // namespace Quib
