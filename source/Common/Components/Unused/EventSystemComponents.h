#pragma once

#include "engine/ui/Pointer.h"

namespace Quib {

// The game's one event system: the first stays for all scenes, the objects of others go.
class EventSystemSingleton : public Engine::Component {
 public:
  void HandleCreation() override;
  DESCRIBED(EventSystemSingleton)
};

// On the event system: a finger has to move as far on any screen before it drags.
class UIPhysicalSizeBasedDragThreshold : public Engine::Component {
 public:
  int32_t FallbackDpi = 270;  // for a screen that doesn't tell
  float DragThresholdInMm = 0.5f;
  void HandleCreation() override;
  DESCRIBED(UIPhysicalSizeBasedDragThreshold)
};

}  // namespace Quib
