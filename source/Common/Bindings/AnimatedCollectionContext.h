#pragma once

#include "engine/core/Any.h"
#include "engine/core/Callback.h"

namespace Quib {

// Elements that a screen lets come in one after the other, and what it wants to hear of that. The screen keeps it and
// may set it again.
class AnimatedCollectionContext {
 public:
  Engine::Any Elements;  // any list
  float Interval = 0;    // real seconds after each element
  bool ForceRestartAnimation = false;
  float ScaleMultiplier = 1;  // of the items
  float WaitInSecondsToStartAnimation = 0;
  Engine::Event<const Engine::Any&> OnRevealItem, OnSkipAnimation;  // with the element
  Engine::Event<> OnFinishSkippingAllAnimations, OnFinishAllAnimations;

  void SkipAllAnimations();  // the rest comes without pauses; once
  void Clear();

 private:
  bool _isSkippingAnimation = false;
};

}  // namespace Quib
