#pragma once

#include "engine/animation/Curve.h"
#include "engine/scene/Component.h"

namespace Quib {

ENUM(EAnimationScaleType, Undefined = 0, Crescent = 1, Decrescent = 2);

// Scales its object along a curve: the ship of the war's map shrinks and grows as the camera moves.
class AnimationTransform : public Engine::Component {
 public:
  void AnimateScaleCrescent() { Animate(EAnimationScaleType::Crescent, _curveCrescent, _maxScale, _minScale); }
  void AnimateScaleDecrescent() { Animate(EAnimationScaleType::Decrescent, _curveDecrescent, _minScale, _maxScale); }
  void HandleFrame() override;
  void HandleDisable() override { _scaleType = EAnimationScaleType::Undefined; }

 private:
  void Animate(EAnimationScaleType type, const Engine::Curve& curve, Engine::Vector3 from, Engine::Vector3 to);

  Engine::Vector3 _maxScale{1, 1, 1}, _minScale{1, 1, 1};
  Engine::Curve _curveCrescent, _curveDecrescent;
  const Engine::Curve* _curve = nullptr;  // of the running animation
  Engine::Vector3 _initalScale, _finalScale;
  float _deltaTime = 0;  // since the animation has begun
  bool _isInterpolate = false;
  EAnimationScaleType _scaleType = EAnimationScaleType::Undefined;
  DESCRIBED(AnimationTransform)
};

}  // namespace Quib
