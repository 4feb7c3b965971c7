#pragma once

#include <string>

#include "engine/render/Camera.h"
#include "source/Features/Tutorial/TutorialStepConfig.h"
#include "source/Game/Scenes/QuibStateManager.h"

namespace Quib {

struct SceneContextChangingMessage;

// Switches the camera beside it on for one state of the game, or for the tutorial steps that ask for it.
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
  std::string _uiState;  // only there it goes on
  bool _enableOnGameState = false;
  GameState _gameState = GameState::Initialization;
  bool _enableOnBehavior = false;
  ETutorialMarkerBehaviour _tutorialMarkerBehaviour = ETutorialMarkerBehaviour::None;
  Engine::Ref<Engine::Camera> _camera;
  DESCRIBED(EnableCameraComponent)
};

}  // namespace Quib
