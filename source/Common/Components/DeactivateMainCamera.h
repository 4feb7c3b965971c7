#pragma once

#include "engine/scene/Component.h"

namespace Quib {

struct MainCameraActiveValueChanged {  // tutorials may wait for it
  bool ActiveValue = false;
};

// Lets the events of an animation report whether the main camera is needed.
class DeactivateMainCamera : public Engine::Component {
 public:
  void EnableCamera() { SetCameraActiveValue(true); }
  void DisableCamera() { SetCameraActiveValue(false); }
  static void SetCameraActiveValue(bool isActive);
  DESCRIBED(DeactivateMainCamera)
};

}  // namespace Quib
