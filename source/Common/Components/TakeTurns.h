#pragma once

#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

namespace Quib {

// A column with room for one child: its children are shown in the first place, one after the other.
class TakeTurns : public Engine::Component {
 public:
  void HandleEnable() override { StartRoutine(Turn()); }

 private:
  Engine::Routine Turn();

  float _seconds = 4;
  DESCRIBED(TakeTurns)
};

}  // namespace Quib
