#pragma once

#include "engine/render/Camera.h"

namespace Quib {

// Makes the camera on its object like another one: enabled while that one is, and with the same field of view.
class CameraPropertiesCloner : public Engine::Component {
 public:
  bool CloneDepth = false;
  int32_t DepthIncrement = 0;  // added to the other camera's drawing order

  void SetTarget(Engine::Ref<Engine::Camera> newTarget);  // null: disables this camera
  void HandleCreation() override;
  void HandleFrame() override;

 private:
  void CloneProperties();

  Engine::Ref<Engine::Camera> _camera, _target;
  DESCRIBED(CameraPropertiesCloner)
};

}  // namespace Quib
