#pragma once

#include "source/Game/Services/BaseLoadingStep.h"

namespace Quib {

// Begins or resumes the first tutorial, before the first scene opens.
class OfflineTutorialLoader : public ILoadingStep {
 public:
  Engine::Routine Start() override;

 private:
  bool _isLoaded = false;
};

}  // namespace Quib
