#pragma once

#include "engine/render/Camera.h"

namespace Quib {

// Draws effects above the picture of another camera. It copies that camera's position, and is enabled while that one
// is.
class VadovParticleCamera : public Engine::Component {
 public:
  void SetTargetCamera(const Engine::Ref<Engine::Camera>& target);  // none: off
  void HandleLateFrame() override;

 private:
  Engine::Ref<Engine::Camera> _targetCamera;
  DESCRIBED(VadovParticleCamera)
};

}  // namespace Quib
