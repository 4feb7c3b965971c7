#include "source/Common/Bindings/AnimatedCollectionContext.h"

namespace Quib {

void AnimatedCollectionContext::SkipAllAnimations() {
  if (_isSkippingAnimation || Elements.Count() == 0) return;
  _isSkippingAnimation = true;
  Interval = 0;
  ForceRestartAnimation = false;
  const Engine::Any elements = Elements;
  for (size_t i = 0; i < elements.Count(); ++i) OnSkipAnimation.Raise(elements[i]);
  OnFinishSkippingAllAnimations.Raise();
}

void AnimatedCollectionContext::Clear() {
  Elements = {};
  OnRevealItem.Clear();
  OnSkipAnimation.Clear();
  OnFinishSkippingAllAnimations.Clear();
  OnFinishAllAnimations.Clear();
}

}  // namespace Quib
