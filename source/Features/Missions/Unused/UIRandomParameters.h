#pragma once

#include "engine/scene/Component.h"

namespace Quib {

struct SetInputMessage;

// A drop of the missions: it falls to a place of its own, and collects itself after some time, or when the player looks
// elsewhere.
class UIRandomParameters : public Engine::Component {
 public:
  float CanvasPriority = 0;                              // animated: the order of its canvas
  float MinAutoCollectTime = 2, MaxAutoCollectTime = 3;  // seconds

  void AutoCollect();
  void InputChanged(const SetInputMessage& message);
  void HandleEnable() override;
  void HandleDisable() override;
  void HandleLateFrame() override;
  DESCRIBED(UIRandomParameters)
};

}  // namespace Quib
