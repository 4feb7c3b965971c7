#include "source/Features/Tutorial/StepToAct.h"

namespace Quib {

DESCRIBE(StepToAct, void, TutorialStep, IntroAct);

}  // namespace Quib
