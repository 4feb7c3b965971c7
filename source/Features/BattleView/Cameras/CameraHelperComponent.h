#pragma once

#include "engine/render/Camera.h"
#include "source/Features/BattleView/Stage/HelperComponent.h"

namespace Quib {

// A viewpoint of the battle's cameras.
class CameraHelperComponent : public HelperComponent {
 public:
  static Engine::Ref<CameraHelperComponent> Instance() { return _instance; }  // the stage's main one

  // True if the mirror camera also shows the defenders while this viewpoint is used.
  virtual bool UseMirrorCamera() const { return _useMirrorCamera; }
  Engine::Ref<Engine::Camera> GetCamera() const;

  void HandleEnable() override;

 private:
  static inline Engine::Ref<CameraHelperComponent> _instance;
  bool _useMirrorCamera = false;
  bool _useCameraFromChildren = false;
  bool _isMainStageCamera = false;
  DESCRIBED(CameraHelperComponent)
};

// Shows the defenders, from the mirror image of the active camera's position.
class MirrorCameraHelperComponent : public CameraHelperComponent {
 public:
  static Engine::Ref<MirrorCameraHelperComponent> Instance() { return _instance; }  // the main one

  bool UseMirrorCamera() const override { return false; }
  // `defenderHelper` lies on the mirror's plane. Without a camera, this one is switched off.
  void SetActiveCamera(const Engine::Ref<Engine::Camera>& cameraToShow, Engine::SceneObject& defenderHelper);

  void HandleCreation() override;

 private:
  static inline Engine::Ref<MirrorCameraHelperComponent> _instance;
  bool _isMainMirrorCamera = false;
  DESCRIBED(MirrorCameraHelperComponent)
};

}  // namespace Quib
