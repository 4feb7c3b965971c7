#include "source/Features/Start/LoadingStepBuilder.h"

#include "source/Features/Start/AccountSteps.h"
#include "source/Features/Start/ConnectivitySteps.h"
#include "source/Features/Start/ContentSteps.h"
#include "source/Features/Start/ServiceSteps.h"
#include "source/Features/Start/StepComposites.h"
#include "source/Features/Tutorial/OfflineTutorialLoader.h"
#include "source/Game/Services/InitializeInventoryFacade.h"

namespace Quib {

template <class... T>
static Engine::Owned<ILoadingStep> InTurn() {
  return Together<SerialStepComposite>(Engine::MakeOwned<T>()...);
}

Engine::Owned<ILoadingStep> LoadingStepBuilder::Build() {
  return Together<SerialStepComposite>(
      InTurn<CheckInternetConnection, GetBackendVersion, InitializeStaticContent, UpdateStaticContent,
             InitializeLocalization, TermsOfServiceStep>(),
      Together<ParallelStepComposite>(
          InTurn<LoadAccount>(),
          InTurn<InitializeAssetBundleManager, CheckInitialContent, InitializeAssetBundleLoader>()),
      Together<ParallelStepComposite>(
          InTurn<InitializeRegions, InitializeClientServices, InitializeInventoryFacade, InitializeRulesEngine,
                 InitializeAdvertisementManager, GDPRStep, InitializeNotificationBadgeManager, OfflineTutorialLoader,
                 PreloadScenes>(),
          InTurn<InitializeVadovDataProviderFactory>()));
}

}  // namespace Quib
