#include "source/Features/Tutorial/TutorialFacade.h"

#include "engine/core/Error.h"

namespace Quib {

bool TutorialFacade::IsTutorialCompleted() const { Engine::NotBuilt("TutorialFacade::IsTutorialCompleted"); }

bool TutorialFacade::IsPlayingIntro() const { Engine::NotBuilt("TutorialFacade::IsPlayingIntro"); }

std::shared_ptr<const TutorialStepEntry> TutorialFacade::CurrentStepEntry() const {
  Engine::NotBuilt("TutorialFacade::CurrentStepEntry");
}

}  // namespace Quib
