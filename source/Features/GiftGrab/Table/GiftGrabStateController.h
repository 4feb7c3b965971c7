#pragma once

#include "engine/scene/Component.h"

namespace Quib {

// Starts a run, or continues the last one, as soon as the scene of the hidden gifts is loaded.
class GiftGrabStateController : public Engine::Component {
 public:
  void HandleSceneStart() override;
  DESCRIBED(GiftGrabStateController)
};

}  // namespace Quib
