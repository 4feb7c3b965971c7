#include "source/Features/BattleView/Cameras/StageComponent.h"

#include "engine/core/Error.h"
#include "source/Features/BattleView/Cameras/CameraHelperComponent.h"

namespace Quib {

DESCRIBE(StageComponent, BaseSceneComponent, _mainCamera, _defaultCameraReference, _stageIdentifier);

Engine::Ref<Engine::SceneObject> StageComponent::MirrorCameraReference() const {
  Engine::NotBuilt("StageComponent::MirrorCameraReference");
}

}  // namespace Quib
