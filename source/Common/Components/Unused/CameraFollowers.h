#pragma once

#include "engine/render/Camera.h"

namespace Quib {

// Keeps the camera beside it as wide as another one.
class CopyCameraFov : public Engine::Component {
 public:
  Engine::Ref<Engine::Camera> CopyTarget;
  void HandleCreation() override;
  void HandleFrame() override;

 private:
  Engine::Ref<Engine::Camera> _ownCamera;
  DESCRIBED(CopyCameraFov)
};

}  // namespace Quib
