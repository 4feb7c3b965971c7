#pragma once

#include "engine/render/Camera.h"

namespace Quib {

struct StageChangeMessage;

// Mirrors the picture of the camera beside it if `MirrorByDefault` is true. While a defender acts in close-up, this is
// reversed.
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
