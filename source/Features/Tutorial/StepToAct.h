#pragma once

#include <string>

#include "engine/core/Type.h"

namespace Quib {

// Connects a step of the tutorial with an act of the intro.
struct StepToAct {
  std::string TutorialStep;
  std::string IntroAct;  // the animator's trigger that begins the act
  RECORD(StepToAct)
};

}  // namespace Quib
