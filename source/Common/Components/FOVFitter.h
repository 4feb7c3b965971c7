#pragma once

#include "engine/render/Camera.h"

namespace Quib {

// Adapts a camera's field of view to the shape of the screen, between three aspect ratios.
class FOVFitter : public Engine::Component {
 public:
  Engine::Ref<Engine::Camera> Camera;
  Engine::Vector2 MinAspectRatio, MedAspectRatio, MaxAspectRatio;  // width and height: [16, 9]
  float MinAspectRatioFOV = 0, MedAspectRatioFOV = 0, MaxAspectRatioFOV = 0;
  bool ExecuteOnCreation = false;

  void HandleCreation() override;
  void HandleFrame() override { DoFOVMath(); }
  void DoFOVMath();
  DESCRIBED(FOVFitter)
};

}  // namespace Quib
