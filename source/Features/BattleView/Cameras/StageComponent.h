#pragma once

#include "source/Features/BattleView/Stage/BaseSceneObject.h"

namespace Quib {

class CameraHelperComponent;

// Stage1 shows both teams in a row, Stage2 the close-up of an attack.
ENUM(EStage, CurrentStage, Stage1, Stage2)

// A layout of the stage. While it is active, each helper stands at the child of this object that has its name.
class StageComponent : public BaseSceneComponent {
 public:
  EStage StageIdentifier() const { return _stageIdentifier; }
  Engine::Ref<CameraHelperComponent> MainCamera() const { return _mainCamera; }
  Engine::Ref<Engine::SceneObject> MirrorCameraReference() const;  // on the plane at which defenders are mirrored

 private:
  Engine::Ref<CameraHelperComponent> _mainCamera;
  Engine::Ref<Engine::SceneObject> _defaultCameraReference;
  EStage _stageIdentifier = EStage::CurrentStage;
  DESCRIBED(StageComponent)
};

}  // namespace Quib
