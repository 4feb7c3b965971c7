#pragma once

#include "engine/core/Error.h"

namespace Quib {

// The game of the hidden gifts.
class GiftGrabFacade : public Engine::Object {
 public:
  void RequestEvaluateGiftGrab(bool /*isFirstRequest*/) { Engine::NotBuilt("GiftGrabFacade::RequestEvaluateGiftGrab"); }

 protected:
  GiftGrabFacade() = default;
};

}  // namespace Quib
