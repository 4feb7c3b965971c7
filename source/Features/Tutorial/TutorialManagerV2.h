#pragma once

#include <memory>

#include "engine/core/Error.h"
#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

struct TutorialStepEntry;

// Plays the steps of the tutorial on the screen. There is one at a time, in a scene.
class TutorialManagerV2 : public ViewModel {
 public:
  static bool StepActive();  // a step is being played
  static void CompleteAllSubsteps() { Engine::NotBuilt("TutorialManagerV2::CompleteAllSubsteps"); }

  void HandleCreation() override;

 protected:
  std::shared_ptr<const TutorialStepEntry> _currentStepEntry;

 private:
  static Engine::Ref<TutorialManagerV2> _instance;
  DESCRIBED(TutorialManagerV2)
};

}  // namespace Quib
