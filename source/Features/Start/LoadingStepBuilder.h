#pragma once

#include "source/Game/Services/BaseLoadingStep.h"

namespace Quib {

// All that happens between the loading screen and home.
struct LoadingStepBuilder {
  static Engine::Owned<ILoadingStep> Build();
};

}  // namespace Quib
