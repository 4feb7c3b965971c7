/*
 * Starts the first tutorial as a loading step, unless it is completed. Depending on the settings
 * it only loads the tutorial, or also initializes the step and leaves at once, or waits for the
 * initialization and then resets the inventory caches.
 */
#include "source/Features/Tutorial/OfflineTutorialLoader.h"

#include "engine/core/Callback.h"
#include "source/Features/Tutorial/TutorialFacade.h"
#include "source/Features/Tutorial/TutorialRecoveryFacade.h"
#include "source/Features/Tutorial/TutorialRequestManager.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

Engine::Routine OfflineTutorialLoader::Start() {
  const auto tutorial = The<TutorialFacade>();
  if (tutorial->OnRailsTutorialCompleted()) co_return;
  tutorial->LoadOnRailsTutorial();
  if (TutorialRequestManager::DisableOfflineTutorial) {
    tutorial->InitializeOnRailsStep({});
    co_return;
  }
  if (!tutorial->UsingInjectedRequests()) co_return;
  The<TutorialRequestManager>()->InjectTutorialRequestExecutor();
  tutorial->InitializeOnRailsStep(Engine::Bind(this, [this] { _isLoaded = true; }));
  // Without this wait the caches would be reset before the callback has reported the end of the
  // initialization.
  co_await Engine::Until([this] { return _isLoaded; });
  The<TutorialRecoveryFacade>()->ResetInventoryCaches();
}

}  // namespace Quib
