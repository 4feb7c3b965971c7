#pragma once

#include <string>

#include "engine/core/Type.h"

namespace Quib {

// Which act of the intro belongs to a step of the tutorial.
struct StepToAct {
  std::string TutorialStep;
  std::string IntroAct;  // the trigger that begins it
  RECORD(StepToAct)
};

}  // namespace Quib
