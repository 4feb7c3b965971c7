#pragma once

#include "engine/render/Camera.h"
#include "source/Features/BattleView/Stage/BaseSceneObject.h"

namespace Quib {

class CameraPropertiesCloner;
class MirrorCameraHelperComponent;
class VadovParticleCamera;

// The battle's cameras, one of which is active, and the positions at which objects are seen through it.
class MaestroCameraComponent : public BaseSceneComponent {
 public:
  static Engine::Ref<MaestroCameraComponent> Instance() { return _instance; }

  Engine::Ref<Engine::Camera> CurrentCamera() const { return _currentCamera; }
  Engine::Ref<Engine::SceneObject> CurrentMirrorReference() const { return _currentMirrorReference; }

  // Without a reference object the mirror stays as it is.
  void SwitchToCamera(const Engine::Ref<Engine::Camera>& cameraToShow,
                      const Engine::Ref<Engine::SceneObject>& referenceObject, bool disableOthers,
                      bool useMirrorCamera);
  void HideSceneCameras();  // while a prop's own camera shows the battle
  void ShowSceneCameras();
  void ShowWinners();  // draws the attackers in front of the end screen's shade

  // Defenders are seen mirrored.
  Engine::Vector3 GetObjectRenderingPosition(const Engine::SceneObject& referenceObject) const;
  Engine::Vector3 GetObjectMirrorPosition(const Engine::SceneObject& referenceObject) const;
  Engine::Vector2 GetObjectScreenPosition(const Engine::SceneObject& referenceObject, Engine::Vector3 offset) const;

  void HandleSceneStart() override;

 private:
  static inline Engine::Ref<MaestroCameraComponent> _instance;
  std::vector<Engine::Ref<Engine::Camera>> _sceneCameras, _hiddenCameras;
  Engine::Ref<VadovParticleCamera> _particleCamera, _particleCameraMirror;
  Engine::Ref<MirrorCameraHelperComponent> _mirrorCameraHelper;  // none: defenders are not mirrored
  Engine::Ref<CameraPropertiesCloner> _winnersCamera;            // none: they stay behind the shade
  Engine::Ref<Engine::Camera> _currentCamera;
  Engine::Ref<Engine::SceneObject> _currentMirrorReference;
  DESCRIBED(MaestroCameraComponent)
};

}  // namespace Quib
