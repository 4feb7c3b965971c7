#pragma once

#include "engine/core/Any.h"
#include "engine/core/Callback.h"

namespace Quib {

// Elements that a screen shows one after the other, and the events of that animation. The screen can keep this object
// and set it again.
class AnimatedCollectionContext {
 public:
  Engine::Any Elements;  // any list
  float Interval = 0;    // real seconds after each element
  bool ForceRestartAnimation = false;
  float ScaleMultiplier = 1;  // of the items
  float WaitInSecondsToStartAnimation = 0;
  Engine::Event<const Engine::Any&> OnRevealItem, OnSkipAnimation;  // with the element
  Engine::Event<> OnFinishSkippingAllAnimations, OnFinishAllAnimations;

  void SkipAllAnimations();  // shows the rest without pauses; only the first call counts
  void Clear();

 private:
  bool _isSkippingAnimation = false;
};

}  // namespace Quib
