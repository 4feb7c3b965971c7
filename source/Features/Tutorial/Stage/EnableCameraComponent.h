#pragma once

#include <string>

#include "engine/render/Camera.h"
#include "source/Features/Tutorial/TutorialStepConfig.h"
#include "source/Game/Scenes/QuibStateManager.h"

namespace Quib {

struct SceneContextChangingMessage;

// Switches its object's camera on in one state of the game, or during the tutorial steps that need it.
class EnableCameraComponent : public Engine::Component {
 public:
  Engine::Ref<Engine::Camera> Camera();
  void HandleSceneStart() override;

 private:
  void OnSceneContextChanging(const SceneContextChangingMessage& message);
  void OnTutorialStepActivated(const TutorialStepActivatedMessage& message);
  void OnAdvanceTutorialOrStepConfig(const AdvanceTutorialOrStepConfigMessage& message);
  bool IsAtUIState() const;
  void SwitchCamera(bool isOn);

  bool _checkUiState = false;
  std::string _uiState;  // the camera is switched on only in this state
  bool _enableOnGameState = false;
  GameState _gameState = GameState::Initialization;
  bool _enableOnBehavior = false;
  ETutorialMarkerBehaviour _tutorialMarkerBehaviour = ETutorialMarkerBehaviour::None;
  Engine::Ref<Engine::Camera> _camera;
  DESCRIBED(EnableCameraComponent)
};

}  // namespace Quib
