#include "source/Features/Tutorial/TutorialManagerV2.h"

namespace Quib {

DESCRIBE(TutorialManagerV2, ViewModel);

Engine::Ref<TutorialManagerV2> TutorialManagerV2::_instance;

void TutorialManagerV2::HandleCreation() {
  ViewModel::HandleCreation();
  _instance = this;
}

bool TutorialManagerV2::StepActive() {
  return _instance && _instance->_currentStepEntry && _instance->Owner().IsActiveInScene();
}

}  // namespace Quib
