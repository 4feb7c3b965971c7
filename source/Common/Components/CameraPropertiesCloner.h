#pragma once

#include "engine/render/Camera.h"

namespace Quib {

// Keeps the camera beside it like another one: on while that is on, and as wide.
class CameraPropertiesCloner : public Engine::Component {
 public:
  bool CloneDepth = false;
  int32_t DepthIncrement = 0;  // drawn that much later

  void SetTarget(Engine::Ref<Engine::Camera> newTarget);  // none: both cameras are off
  void HandleCreation() override;
  void HandleFrame() override;

 private:
  void CloneProperties();

  Engine::Ref<Engine::Camera> _camera, _target;
  DESCRIBED(CameraPropertiesCloner)
};

}  // namespace Quib
