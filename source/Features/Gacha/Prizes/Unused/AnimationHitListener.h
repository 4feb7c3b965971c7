#pragma once

#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

// Receives the events of the same clips on objects that are no reward.
class AnimationHitListener : public Engine::Component {
 public:
  void CollectHit() {}
  DESCRIBED(AnimationHitListener)
};

}  // namespace Quib
