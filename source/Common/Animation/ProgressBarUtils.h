#pragma once

#include "engine/core/Routine.h"
#include "source/Common/ViewModels/PropertyBinding.h"

namespace Quib {

struct ProgressBarUtils {
  // Animates a value of a view model. The view model must own the routine. The length of the first frame determines the
  // number of steps.
  static Engine::Routine DoAnimatedProgress(PropertyBinding<float>& binding, float initialProgress, float finalProgress,
                                            float duration = 1.5f);
};

}  // namespace Quib
