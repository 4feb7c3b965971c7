#pragma once

#include "engine/render/Camera.h"
#include "source/Features/BattleView/Stage/HelperComponent.h"

namespace Quib {

// A place from which the battle can be seen.
class CameraHelperComponent : public HelperComponent {
 public:
  static Engine::Ref<CameraHelperComponent> Instance() { return _instance; }  // the stage's main one

  // The mirror camera shows the defenders through it, too.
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

// Shows the defenders: it stands where the shown camera would stand in a mirror.
class MirrorCameraHelperComponent : public CameraHelperComponent {
 public:
  static Engine::Ref<MirrorCameraHelperComponent> Instance() { return _instance; }  // the main one

  bool UseMirrorCamera() const override { return false; }
  // `defenderHelper` lies on the mirror's plane. Without a camera this one is switched off.
  void SetActiveCamera(const Engine::Ref<Engine::Camera>& cameraToShow, Engine::SceneObject& defenderHelper);

  void HandleCreation() override;

 private:
  static inline Engine::Ref<MirrorCameraHelperComponent> _instance;
  bool _isMainMirrorCamera = false;
  DESCRIBED(MirrorCameraHelperComponent)
};

}  // namespace Quib
