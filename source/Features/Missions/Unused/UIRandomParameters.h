#pragma once

#include "engine/scene/Component.h"

namespace Quib {

struct SetInputMessage;

// A drop of the missions: it falls to a place of its own, and collects itself after some time, or when the player
// leaves the screen.
class UIRandomParameters : public Engine::Component {
 public:
  float CanvasPriority = 0;                              // the order of the drop's canvas, changed by the animation
  float MinAutoCollectTime = 2, MaxAutoCollectTime = 3;  // seconds

  void AutoCollect();
  void InputChanged(const SetInputMessage& message);
  void HandleEnable() override;
  void HandleDisable() override;
  void HandleLateFrame() override;
  DESCRIBED(UIRandomParameters)
};

}  // namespace Quib
