#include "source/Features/Start/ServiceSteps.h"

#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "source/Features/Ads/AdvertisementManager.h"
#include "source/Features/BattleModes/RetryBattleFacade.h"
#include "source/Features/Home/HomeScreenAssetPreloader.h"
#include "source/Features/InAppMessages/QuibAttributesProvider.h"
#include "source/Features/Legal/GDPRFacade.h"
#include "source/Features/Legal/GDPRPopupContext.h"
#include "source/Features/Start/ConnectivitySteps.h"
#include "source/Features/Start/StartStates.h"
#include "source/Features/Tutorial/TutorialFacade.h"
#include "source/Game/Badges/NotificationBadgeManager.h"
#include "source/Game/Catalogue/RegionSetup.h"
#include "source/Game/Scenes/QuibSceneManager.h"
#include "source/Game/Scenes/SceneConstants.h"
#include "source/Game/Screens/TutorialStatus.h"
#include "source/Game/Services/ClientServices.h"
#include "source/Game/Services/SegmentationService.h"
#include "source/Game/Services/ServiceLookup.h"
#include "source/Game/Services/TutorialFinishedMessage.h"

namespace Quib {

Engine::Routine InitializeRegions::StartStep() {
  RegionSetup::Preload();
  co_await Engine::Until([] { return bool(RegionSetup::Instance()); });
}

Engine::Routine InitializeClientServices::StartStep() {
  The<QuibSceneManager>()->PreloadScene(SceneConstants::SCENE_UI);
  auto services = The<ClientServices>();
  services->Initialize();
  co_await WaitOnline([services] { return services->Initialized(); });
}

Engine::Routine InitializeSegmentationVariable::StartStep() {
  const auto variables = The<SegmentationService>();
  variables->Initialize();
  co_await Engine::Until([variables] { return variables->Ready(); });
}

// ---- Rules, messages and ads of the publisher's

Engine::Routine InitializeRulesEngine::StartStep() {
  QuibAttributesProvider::Instance().Initialize();
  co_return;
}

using TutorialListener = Morvent::MessageRouter::Listener<TutorialFinishedMessage>;

static void InitializeAds() {  // if there are no ads, the game goes on without them
  Engine::FrameClock::Guard("Ads could not start", &AdvertisementManager::Initialize);
}
static const TutorialListener& InitializeAdsOnce() {
  static const TutorialListener begin = [](const TutorialFinishedMessage&) {
    Morvent::MessageRouter::RemoveListener<TutorialFinishedMessage>(begin);
    InitializeAds();
  };
  return begin;
}

Engine::Routine InitializeAdvertisementManager::StartStep() {
  if (TutorialStatus::IsCompleted()) {
    InitializeAds();
  } else {
    Morvent::MessageRouter::AddListener<TutorialFinishedMessage>(InitializeAdsOnce());
  }
  co_return;
}

// ---- Consent

// Asks the server whether the law requires consent at the player's location. The result is stored in the facade, since
// it may arrive long after the loading.
static Engine::Operation<bool> Evaluate(GDPRFacade& facade) {
  Engine::Operation<bool> evaluated;
  auto storeResult = [&facade, evaluated](bool isSuccessful, bool isRequired) mutable {
    facade.IsGeolocationSuccessful = isSuccessful;
    facade.SetGDPRRequired(isRequired);
    evaluated.Finish(true);
  };
  facade.GeolocationRequestEvaluate(
      Engine::Bind(&facade, [storeResult](bool isRequired) mutable { storeResult(true, isRequired); }),
      // If the location is unknown, the player is asked, to be safe.
      Engine::Bind(&facade, [storeResult]() mutable { storeResult(false, true); }));
  return evaluated;
}

Engine::Routine GDPRStep::StartStep() {
  auto facade = The<GDPRFacade>();
  const auto evaluated = Evaluate(*facade);
  if (facade->IsGDPRConsentDefined()) {  // the player has chosen before; then only the settings need the location
    facade->InformConsentToAdsApi();
    co_return;
  }
  co_await evaluated;
  if (!facade->IsGDPRRequired()) co_return;
  auto callback = [facade](bool isGranted) {
    return Engine::Bind(facade.Get(), [facade, isGranted] { facade->SetConsent(isGranted); });
  };
  Morvent::UIManager::Instance().ChangeState(StartStates::GDPR_POPUP,
                                             GDPRPopupContext{callback(true), callback(false)});
  co_await Engine::Until([facade] { return facade->IsGDPRConsentDefined(); });
  facade->InformConsentToAdsApi();
}

// ---- The game begins

Engine::Routine InitializeNotificationBadgeManager::StartStep() {
  NotificationBadgeManager::Instance().Initialize();
  co_return;
}

static void StartGame(GameState state) {
  The<QuibSceneManager>()->PreloadStateScenes(state);
  The<QuibStateManager>()->RequestStateChange(state);
  The<HomeScreenAssetPreloader>()->Preload();
}

// If a battle was interrupted, RetryBattleFacade decides when home begins: it may first lead back to that battle.
Engine::Routine PreloadScenes::StartStep() {
  auto tutorial = The<TutorialFacade>();
  auto interruptedBattle = The<RetryBattleFacade>();
  if (tutorial && tutorial->IsPlayingIntro()) {
    StartGame(GameState::Intro);
  } else if (interruptedBattle) {
    interruptedBattle->FinishPreloadStep([] { StartGame(GameState::Home); });
  } else {
    StartGame(GameState::Home);
  }
  co_await Engine::NextFrame();
}

}  // namespace Quib
