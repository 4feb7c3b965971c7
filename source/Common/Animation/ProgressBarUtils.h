#pragma once

#include "engine/core/Routine.h"
#include "source/Common/ViewModels/PropertyBinding.h"

namespace Quib {

struct ProgressBarUtils {
  // Moves a value of a view model, whose routine it must be. The length of the first frame decides in how many steps.
  static Engine::Routine DoAnimatedProgress(PropertyBinding<float>& binding, float initialProgress, float finalProgress,
                                            float duration = 1.5f);
};

}  // namespace Quib
