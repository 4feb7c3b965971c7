/*
 * Keeps track of the battle's active camera and hands each change on to the particle camera and
 * the mirror camera. HandleSceneStart() collects the tagged cameras and makes the first switch;
 * hiding, showing and later switches work on that list. The position functions use the camera and
 * the reference object that SwitchToCamera() has stored, so a switch must come first.
 */
#include "source/Features/BattleView/Cameras/MaestroCameraComponent.h"

#include <algorithm>

#include "source/Common/Components/CameraPropertiesCloner.h"
#include "source/Features/BattleView/Cameras/CameraHelperComponent.h"
#include "source/Features/BattleView/Cameras/VadovParticleCamera.h"
#include "source/Features/BattleView/Director/VadovViewConstants.h"

namespace Quib {

DESCRIBE(MaestroCameraComponent, BaseSceneComponent, _particleCamera, _particleCameraMirror, _winnersCamera);

void MaestroCameraComponent::HandleSceneStart() {
  _instance = *this;
  _mirrorCameraHelper = Owner().FindBelow<MirrorCameraHelperComponent>(/*inactiveToo=*/true);
  if (_mirrorCameraHelper && _particleCameraMirror)
    _particleCameraMirror->SetTargetCamera(_mirrorCameraHelper->GetCamera());
  for (Engine::Camera* camera : Owner().FindAllBelow<Engine::Camera>(/*inactiveToo=*/true)) {
    if (camera->Owner().Tag == "VadovCamera") _sceneCameras.emplace_back(camera);
  }
  if (_sceneCameras.empty()) return;
  // The first camera that the scene has enabled is chosen; if none is, the first in the list.
  const auto first = std::ranges::find_if(_sceneCameras, [](const auto& camera) { return camera->IsEnabled(); });
  SwitchToCamera(first == _sceneCameras.end() ? _sceneCameras.front() : *first, Owner(), /*disableOthers=*/true,
                 /*useMirrorCamera=*/false);
}

// ---- The active camera

void MaestroCameraComponent::SwitchToCamera(const Engine::Ref<Engine::Camera>& cameraToShow,
                                            const Engine::Ref<Engine::SceneObject>& referenceObject, bool disableOthers,
                                            bool useMirrorCamera) {
  _currentCamera = cameraToShow;
  if (disableOthers) {
    for (const auto& camera : _sceneCameras) {
      if (camera && camera != cameraToShow) camera->SetEnabled(false);
    }
    // Forgetting the hidden cameras keeps a later ShowSceneCameras() from switching on again what
    // this switch has disabled.
    _hiddenCameras.clear();
  }
  if (_particleCamera) _particleCamera->SetTargetCamera(cameraToShow);
  if (_mirrorCameraHelper && referenceObject) {
    _currentMirrorReference = referenceObject;
    // Even when the mirror camera isn't used, the new reference object is stored and passed on,
    // because mirrored positions are computed from it.
    _mirrorCameraHelper->SetActiveCamera(useMirrorCamera ? cameraToShow : nullptr, *referenceObject);
  }
  if (!cameraToShow) return;
  cameraToShow->SetEnabled(true);
  // A camera that wasn't collected at the start joins the list, so that later switches can disable
  // it and HideSceneCameras() finds it.
  if (std::ranges::find(_sceneCameras, cameraToShow) == _sceneCameras.end()) _sceneCameras.push_back(cameraToShow);
}

static bool IsSkillCamera(const Engine::Camera& camera) {
  return camera.Owner().Tag == "SpecialVadovCamera" && camera.Owner().Name == "Camera1";
}

void MaestroCameraComponent::HideSceneCameras() {
  for (const auto& camera : _sceneCameras) {
    // Noting just the enabled cameras means that those already off stay off when the others
    // return. A second call in a row adds no camera twice, since the noted ones are disabled by
    // then.
    if (!camera || !camera->IsEnabled() || IsSkillCamera(*camera)) continue;
    camera->SetEnabled(false);
    _hiddenCameras.push_back(camera);
  }
}
void MaestroCameraComponent::ShowSceneCameras() {
  // The list is emptied as it is taken, so a second call does nothing.
  for (const auto& camera : std::exchange(_hiddenCameras, {})) {
    if (camera) camera->SetEnabled(true);
  }
}

void MaestroCameraComponent::ShowWinners() {
  if (_winnersCamera) _winnersCamera->SetTarget(_currentCamera);
}

// ---- Positions on the screen

Engine::Vector3 MaestroCameraComponent::GetObjectMirrorPosition(const Engine::SceneObject& referenceObject) const {
  const Engine::Vector3 position = referenceObject.Position();
  // Reflects x about the reference object: with the reference at x = 1, an object at x = 4 is seen
  // at 2 * 1 - 4 = -2.
  return {2 * _currentMirrorReference->Position().X - position.X, position.Y, position.Z};
}

Engine::Vector3 MaestroCameraComponent::GetObjectRenderingPosition(const Engine::SceneObject& referenceObject) const {
  return referenceObject.Layer == VadovViewConstants::DefenderSceneLayer() ? GetObjectMirrorPosition(referenceObject)
                                                                           : referenceObject.Position();
}

Engine::Vector2 MaestroCameraComponent::GetObjectScreenPosition(const Engine::SceneObject& referenceObject,
                                                                Engine::Vector3 offset) const {
  // The offset is added after mirroring, so it points the same way for attackers and defenders.
  return _currentCamera->ToScreen(GetObjectRenderingPosition(referenceObject) + offset);
}

}  // namespace Quib
