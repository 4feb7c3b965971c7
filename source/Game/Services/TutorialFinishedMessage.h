#pragma once

#include "engine/core/Type.h"

namespace Quib {

// Basics follow the Intro, in another scene; Contextual steps come when the player meets something for the first time.
ENUM(ETutorialStepType, Basics = 0, Intro = 1, Contextual = 2);

// A message: a group of tutorial steps has come to its end.
struct TutorialFinishedMessage {
  ETutorialStepType StepType = ETutorialStepType::Basics;
};

}  // namespace Quib
