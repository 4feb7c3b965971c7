#pragma once

#include "engine/scene/Component.h"

namespace Quib {

// Begins a run, or goes on with the last one, as soon as the scene of the hidden gifts is there.
class GiftGrabStateController : public Engine::Component {
 public:
  void HandleSceneStart() override;
  DESCRIBED(GiftGrabStateController)
};

}  // namespace Quib
