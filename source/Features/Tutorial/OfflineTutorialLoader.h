#pragma once

#include "source/Game/Services/BaseLoadingStep.h"

namespace Quib {

// Begins the first tutorial, or goes on with it, before the first scene opens.
class OfflineTutorialLoader : public ILoadingStep {
 public:
  Engine::Routine Start() override;

 private:
  bool _isLoaded = false;
};

}  // namespace Quib
