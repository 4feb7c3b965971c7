/*
 * Links loading screens to the message router: the end of an animation is raised as a fade-out
 * message, and a finished scene load destroys the owner of the listening component, which
 * registers at scene start.
 */
#include "source/Features/Start/Unused/LoadingScreenListeners.h"

#include "framework/Messaging/MessageRouter.h"
#include "source/Game/Scenes/LoadingScreenFadeOutMessage.h"
#include "source/Game/Scenes/SceneFinishedLoadMessage.h"

namespace Quib {

DESCRIBE(LoadingMessageDispatcher, Engine::Component, OnLoadingAnimationEnded);
DESCRIBE(InitializationScreenDestroyer, Engine::Component);

using Morvent::MessageRouter;

void LoadingMessageDispatcher::OnLoadingAnimationEnded() { MessageRouter::RaiseMessage(LoadingScreenFadeOutMessage()); }

void InitializationScreenDestroyer::HandleSceneStart() {
  MessageRouter::AddListener<SceneFinishedLoadMessage>(
      Engine::Bind<&InitializationScreenDestroyer::HandleSceneLoaded>(this));
}

}  // namespace Quib
