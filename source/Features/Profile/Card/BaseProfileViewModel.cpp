#include "source/Features/Profile/Card/BaseProfileViewModel.h"

#include "source/Game/Screens/TutorialStatus.h"

namespace Quib {

DESCRIBE(BaseProfileViewModel, ViewModel, EnableTutorialBehaviour);

void BaseProfileViewModel::OnShow() {
  ViewModel::OnShow();
  EnableTutorialBehaviour = TutorialStatus::IsStepActive();
}

}  // namespace Quib
