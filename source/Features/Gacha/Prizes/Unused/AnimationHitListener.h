#pragma once

#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

// Receives the animation events of reward icons on objects that aren't rewards, and ignores them.
class AnimationHitListener : public Engine::Component {
 public:
  void CollectHit() {}
  DESCRIBED(AnimationHitListener)
};

}  // namespace Quib
