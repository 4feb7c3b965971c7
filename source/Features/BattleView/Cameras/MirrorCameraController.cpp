#include "source/Features/BattleView/Cameras/MirrorCameraController.h"

#include "engine/core/Error.h"

namespace Quib {

void MirrorCameraController::TrySetMirrorCamera(const ISceneObject&) {
  Engine::NotBuilt("MirrorCameraController::TrySetMirrorCamera");
}

}  // namespace Quib
