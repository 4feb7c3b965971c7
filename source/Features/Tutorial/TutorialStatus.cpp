/*
 * Answers the screens' questions about the tutorial by passing them on to the facade or the
 * manager.
 */
#include "source/Game/Screens/TutorialStatus.h"

#include "framework/Locator/ServiceFactory.h"
#include "source/Features/Tutorial/TutorialFacade.h"
#include "source/Features/Tutorial/TutorialManagerV2.h"

namespace Quib {

bool TutorialStatus::IsCompleted() {
  const auto tutorial = Glidan::ServiceFactory::Instance().Resolve<TutorialFacade>(true);
  // Without a facade the tutorial counts as completed, and below the intro as not playing, so
  // nothing waits for it.
  return !tutorial || tutorial->IsTutorialCompleted();
}

bool TutorialStatus::IsStepActive() { return TutorialManagerV2::StepActive(); }

bool TutorialStatus::IsPlayingIntro() {
  const auto tutorial = Glidan::ServiceFactory::Instance().Resolve<TutorialFacade>(true);
  return tutorial && tutorial->IsPlayingIntro();
}

}  // namespace Quib
