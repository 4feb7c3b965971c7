/*
 * Switches a camera by messages: changes of the game's state, activated tutorial steps, and
 * advances of the tutorial. Two flags choose which of them HandleSceneStart subscribes to. The
 * handlers set the camera on or off outright, so with both flags the latest message decides.
 */
#include "source/Features/Tutorial/Stage/EnableCameraComponent.h"

#include <algorithm>

#include "framework/Messaging/MessageRouter.h"
#include "source/Game/Scenes/SceneContextChangingMessage.h"
#include "source/Game/Screens/UIManagerUtils.h"

namespace Quib {

using Morvent::MessageRouter;

DESCRIBE(EnableCameraComponent, Engine::Component, _checkUiState, _uiState, _enableOnGameState, _gameState,
         _enableOnBehavior, _tutorialMarkerBehaviour);

Engine::Ref<Engine::Camera> EnableCameraComponent::Camera() {
  // Searched again on each call until a camera is found, then kept.
  if (!_camera) _camera = Owner().Find<Engine::Camera>();
  return _camera;
}

void EnableCameraComponent::HandleSceneStart() {
  if (_enableOnGameState) {
    MessageRouter::AddListener<SceneContextChangingMessage>(
        Engine::Bind<&EnableCameraComponent::OnSceneContextChanging>(this));
  }
  if (_enableOnBehavior) {
    MessageRouter::AddListener<TutorialStepActivatedMessage>(
        Engine::Bind<&EnableCameraComponent::OnTutorialStepActivated>(this));
    MessageRouter::AddListener<AdvanceTutorialOrStepConfigMessage>(
        Engine::Bind<&EnableCameraComponent::OnAdvanceTutorialOrStepConfig>(this));
  }
}

// Without _checkUiState the state's name is ignored and the test passes.
bool EnableCameraComponent::IsAtUIState() const { return !_checkUiState || UIManagerUtils::IsAtUIState(_uiState); }

void EnableCameraComponent::SwitchCamera(bool isOn) {
  if (Camera()) Camera()->SetEnabled(isOn);
}

void EnableCameraComponent::OnSceneContextChanging(const SceneContextChangingMessage& message) {
  // A change to another state switches the camera off, even if a tutorial step has switched it on.
  SwitchCamera(IsAtUIState() && message.ToState == _gameState);
}

void EnableCameraComponent::OnTutorialStepActivated(const TutorialStepActivatedMessage& message) {
  // A message without a config counts as no request, and so switches the camera off. One fitting
  // behaviour on one marker is enough.
  const bool isRequested =
      message.TutorialStepConfig &&
      std::ranges::any_of(message.TutorialStepConfig->Markers, [this](const TutorialStepMarkerConfig& marker) {
        return std::ranges::count(marker.Behaviours, _tutorialMarkerBehaviour) > 0;
      });
  SwitchCamera(isRequested && IsAtUIState());
}

void EnableCameraComponent::OnAdvanceTutorialOrStepConfig(const AdvanceTutorialOrStepConfigMessage&) {
  SwitchCamera(false);
}

}  // namespace Quib
