#pragma once

#include "engine/render/Camera.h"

namespace Quib {

struct StageChangeMessage;

// Turns the picture of the camera beside it from left to right, and the other way while a defender acts in close-up.
class MirrorCamera : public Engine::Component {
 public:
  bool MirrorByDefault = true;

  void SetMirror(bool active);

  void HandleCreation() override;
  void HandleEnable() override { Listen(true); }
  void HandleDisable() override { Listen(false); }

 private:
  void Listen(bool isOn);
  void HandleStageChange(const StageChangeMessage& change);

  bool _isCamera3 = false;  // its picture doesn't change back when the close-up ends
  bool _isMirrorSet = false;
  DESCRIBED(MirrorCamera)
};

}  // namespace Quib
