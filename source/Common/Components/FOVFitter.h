#pragma once

#include "engine/render/Camera.h"

namespace Quib {

// Lets a camera see as much as the screen's shape needs: between three ratios, each with a field of view.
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
