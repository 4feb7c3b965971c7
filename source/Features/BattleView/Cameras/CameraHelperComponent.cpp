/*
 * Looks up a viewpoint's camera on its own object or below it, and passes the active camera on to
 * the mirror's components. Each class registers its flagged main instance in its own static, so
 * neither overwrites the other's.
 */
#include "source/Features/BattleView/Cameras/CameraHelperComponent.h"

#include "source/Common/Components/CameraPropertiesCloner.h"
#include "source/Features/BattleView/Loading/MirrorTransform.h"

namespace Quib {

DESCRIBE(CameraHelperComponent, HelperComponent, _useMirrorCamera, _useCameraFromChildren, _isMainStageCamera);
DESCRIBE(MirrorCameraHelperComponent, CameraHelperComponent, _isMainMirrorCamera);

Engine::Ref<Engine::Camera> CameraHelperComponent::GetCamera() const {
  return _useCameraFromChildren ? Owner().FindBelow<Engine::Camera>() : Owner().Find<Engine::Camera>();
}
void CameraHelperComponent::HandleEnable() {
  if (_isMainStageCamera) _instance = *this;
}

void MirrorCameraHelperComponent::SetActiveCamera(const Engine::Ref<Engine::Camera>& cameraToShow,
                                                  Engine::SceneObject& defenderHelper) {
  // A null camera still reaches both components as a null target; returning early would leave the
  // previous camera as their target.
  if (const auto mirror = Owner().Find<MirrorTransform>())
    mirror->SetTarget(cameraToShow ? Engine::Ref(cameraToShow->Owner()) : nullptr, defenderHelper);
  if (const auto cloner = Owner().Find<CameraPropertiesCloner>()) cloner->SetTarget(cameraToShow);
}
void MirrorCameraHelperComponent::HandleCreation() {
  if (_isMainMirrorCamera) _instance = *this;
}

}  // namespace Quib
