/*
 * Requests entry to the game when the scene starts, and keeps the loading screen until the answer
 * comes. Success opens the screen of the game; failure leads back to Home.
 */
#include "source/Features/GiftGrab/Table/GiftGrabStateController.h"

#include "framework/UI/UIManager.h"
#include "source/Features/GiftGrab/GiftGrabFacade.h"
#include "source/Features/GiftGrab/GiftGrabStates.h"
#include "source/Game/Scenes/QuibSceneManager.h"
#include "source/Game/Screens/BackButtonFacade.h"
#include "source/Game/Screens/UILayerConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(GiftGrabStateController, Engine::Component);

using Morvent::UIManager;

// The layer is closed even if no scene manager is found.
static void HideLoadingScreen() {
  if (const auto scenes = Glidan::ServiceFactory::Instance().Resolve<QuibSceneManager>(true)) scenes->FinishSceneLoad();
  UIManager::Instance().DisableLayer(UILayerConstants::GIFT_GRAB_LOADING_ZIPPLET_LAYER);
}

void GiftGrabStateController::HandleSceneStart() {
  const auto begin = [](const GiftGrabFacade::Status&) {
    The<BackButtonFacade>()->ClearStack();
    UIManager::Instance().ChangeState(GiftGrabStates::GIFT_GRAB);
    // Comes last, after the change to the state of the game, so that the loading screen covers
    // this change.
    HideLoadingScreen();
  };
  const auto leave = [](const ServerError*) {
    HideLoadingScreen();
    The<QuibStateManager>()->RequestStateChange(GameState::Home);
  };
  The<GiftGrabFacade>()->RequestEnterGiftGrab(Engine::Bind(this, begin), Engine::Bind(this, leave));
}

}  // namespace Quib
