#include "source/Features/Start/Loading/LoadingAnimationViewModel.h"

#include "framework/Messaging/MessageRouter.h"
#include "source/Features/Start/AccountSteps.h"
#include "source/Features/Start/ConnectivitySteps.h"
#include "source/Features/Start/ServiceSteps.h"
#include "source/Game/Scenes/LoadingScreenFadeOutMessage.h"
#include "source/Game/Scenes/SceneFinishedLoadMessage.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UIStateConstants.h"

namespace Quib {

DESCRIBE(LoadingAnimationViewModel, ViewModel, ShowSparksBinding, _animator, OnLoadingAnimationEnded);

using Morvent::MessageRouter;

static Engine::SceneObject& RootOf(Engine::SceneObject& object) {
  auto parent = object.Parent();
  return parent ? RootOf(*parent) : object;
}

void LoadingAnimationViewModel::OnSceneStart() {
  ViewModel::OnSceneStart();
  PlayTo(0);
  if (_rootInstance) Engine::Destroy(_rootInstance);
  _rootInstance = RootOf(Owner());
  Engine::KeepAcrossScenes(*_rootInstance);
  MessageRouter::AddListener<LoadingStepStartedMessage>(Engine::Bind<&LoadingAnimationViewModel::HandleStep>(this));
  MessageRouter::AddListener<SceneFinishedLoadMessage>(
      Engine::Bind<&LoadingAnimationViewModel::HandleSceneLoaded>(this));
}

void LoadingAnimationViewModel::HandleStep(const LoadingStepStartedMessage& message) {
  const ILoadingStep* step = message.Step.Get();
  if (dynamic_cast<const CheckInternetConnection*>(step)) PlayTo(1);
  if (dynamic_cast<const LoadAccount*>(step)) PlayTo(3);
  if (dynamic_cast<const InitializeRegions*>(step)) PlayTo(5);
  if (dynamic_cast<const InitializeClientServices*>(step)) PlayTo(6);
  if (dynamic_cast<const PreloadScenes*>(step)) PlayTo(7);
}

void LoadingAnimationViewModel::PlayTo(int32_t mark) {
  static constexpr float marks = 9;
  _nextStepTime = float(mark + 1) / marks;
  ShowSparksBinding = true;
  if (_animator) _animator->Speed = 1;
}

void LoadingAnimationViewModel::HandleFrame() {
  ViewModel::HandleFrame();
  if (!_animator || _nextStepTime >= 1) return;
  const Engine::StateInfo state = _animator->State();
  if (!state.IsNamed("bombing") || state.NormalizedTime <= _nextStepTime) return;
  _animator->Speed = 0;
  _nextStepTime = state.NormalizedTime;
}

void LoadingAnimationViewModel::HandleSceneLoaded(const SceneFinishedLoadMessage& message) {
  const bool isThere = message.NewState == GameState::Intro || message.NewState == GameState::Home;
  if (!isThere && message.OldState != GameState::RetryBattle) return;
  if (!_animator) return OnLoadingAnimationEnded();
  StartRoutine(Explode());
}

// The intro hides the loading screen only some time after its scene has loaded. Until then there would be nothing to
// see behind the explosion.
Engine::Routine LoadingAnimationViewModel::Explode() {
  co_await Engine::Until([] { return !UIManagerUtils::IsAtUIState(UIStateConstants::LOADING_INTRO); });
  _animator->Speed = 1;
  _animator->Play("exploding");
}

void LoadingAnimationViewModel::OnLoadingAnimationEnded() {
  MessageRouter::RaiseMessage(LoadingScreenFadeOutMessage());
  Engine::Destroy(_rootInstance);
}

}  // namespace Quib
