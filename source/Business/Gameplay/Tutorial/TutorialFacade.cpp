#include "source/Business/Gameplay/Tutorial/TutorialFacade.h"

#include "engine/core/Error.h"

namespace Quib {

bool TutorialFacade::IsTutorialCompleted() const { Engine::NotBuilt("TutorialFacade::IsTutorialCompleted"); }

}  // namespace Quib
