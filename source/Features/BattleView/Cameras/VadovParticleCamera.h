#pragma once

#include "engine/render/Camera.h"

namespace Quib {

// Draws effects above what another camera shows: it stands where that one stands, and is on while that one is.
class VadovParticleCamera : public Engine::Component {
 public:
  void SetTargetCamera(const Engine::Ref<Engine::Camera>& target);  // none: off
  void HandleLateFrame() override;

 private:
  Engine::Ref<Engine::Camera> _targetCamera;
  DESCRIBED(VadovParticleCamera)
};

}  // namespace Quib
