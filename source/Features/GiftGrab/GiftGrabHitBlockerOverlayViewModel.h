#pragma once

#include <cstdint>

namespace Quib {

// Lies over the gift grab while it is animated: a tap skips what is running.
class GiftGrabHitBlockerOverlayViewModel {
 public:
  struct GiftGrabHitBlockerMessage {
    int32_t HitCount = 0;  // this tap included
  };
};

}  // namespace Quib
