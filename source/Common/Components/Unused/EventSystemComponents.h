#pragma once

#include "engine/ui/Pointer.h"

namespace Quib {

// The game's one event system: the first stays for all scenes, the objects of others go.
class EventSystemSingleton : public Engine::Component {
 public:
  void HandleCreation() override;
  DESCRIBED(EventSystemSingleton)
};

// On the event system: makes the distance for starting a drag the same on all screens.
class UIPhysicalSizeBasedDragThreshold : public Engine::Component {
 public:
  int32_t FallbackDpi = 270;  // for a screen that doesn't report its resolution
  float DragThresholdInMm = 0.5f;
  void HandleCreation() override;
  DESCRIBED(UIPhysicalSizeBasedDragThreshold)
};

}  // namespace Quib
