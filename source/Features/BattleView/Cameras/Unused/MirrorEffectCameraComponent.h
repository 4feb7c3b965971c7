#pragma once

#include "engine/render/Camera.h"

namespace Quib {

struct StageChangeMessage;

// Switches the camera beside it on while a defender acts in close-up.
class MirrorEffectCameraComponent : public Engine::Component {
 public:
  void HandleEnable() override { Listen(true); }
  void HandleDisable() override { Listen(false); }

 private:
  void Listen(bool isOn);
  void HandleStageChange(const StageChangeMessage& change);
  DESCRIBED(MirrorEffectCameraComponent)
};

}  // namespace Quib
