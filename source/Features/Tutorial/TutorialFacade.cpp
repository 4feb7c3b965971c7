#include "source/Features/Tutorial/TutorialFacade.h"

#include "engine/core/Error.h"

namespace Quib {

bool TutorialFacade::IsTutorialCompleted() const { Engine::NotBuilt("TutorialFacade::IsTutorialCompleted"); }

bool TutorialFacade::OnRailsTutorialCompleted() const { Engine::NotBuilt("TutorialFacade::OnRailsTutorialCompleted"); }

bool TutorialFacade::HasActiveGroup() const { Engine::NotBuilt("TutorialFacade::HasActiveGroup"); }

void TutorialFacade::StartContextualTutorialStep(std::shared_ptr<const TutorialStepEntry>) {
  Engine::NotBuilt("TutorialFacade::StartContextualTutorialStep");
}

bool TutorialFacade::IsPlayingIntro() const { Engine::NotBuilt("TutorialFacade::IsPlayingIntro"); }

std::shared_ptr<const TutorialStepEntry> TutorialFacade::CurrentStepEntry() const {
  Engine::NotBuilt("TutorialFacade::CurrentStepEntry");
}

}  // namespace Quib
