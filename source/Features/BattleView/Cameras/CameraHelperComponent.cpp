#include "source/Features/BattleView/Cameras/CameraHelperComponent.h"

#include "engine/core/Error.h"

namespace Quib {

DESCRIBE(CameraHelperComponent, HelperComponent, _useMirrorCamera, _useCameraFromChildren, _isMainStageCamera);
DESCRIBE(MirrorCameraHelperComponent, CameraHelperComponent, _isMainMirrorCamera);

Engine::Ref<Engine::Camera> CameraHelperComponent::GetCamera() const {
  Engine::NotBuilt("CameraHelperComponent::GetCamera");
}
void CameraHelperComponent::HandleEnable() { Engine::NotBuilt("CameraHelperComponent::HandleEnable"); }

void MirrorCameraHelperComponent::SetActiveCamera(const Engine::Ref<Engine::Camera>&, Engine::SceneObject&) {
  Engine::NotBuilt("MirrorCameraHelperComponent::SetActiveCamera");
}
void MirrorCameraHelperComponent::HandleCreation() { Engine::NotBuilt("MirrorCameraHelperComponent::HandleCreation"); }

}  // namespace Quib
