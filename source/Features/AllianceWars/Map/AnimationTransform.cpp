#include "source/Features/AllianceWars/Map/AnimationTransform.h"

namespace Quib {

DESCRIBE(AnimationTransform, Engine::Component, AnimateScaleCrescent, AnimateScaleDecrescent, _maxScale, _minScale,
         _curveCrescent, _curveDecrescent);

void AnimationTransform::Animate(EAnimationScaleType type, const Engine::Curve& curve, Engine::Vector3 from,
                                 Engine::Vector3 to) {
  if (std::exchange(_scaleType, type) == type) return;
  _curve = &curve;
  _initalScale = from;
  _finalScale = to;
  _deltaTime = 0;
  _isInterpolate = true;
}

void AnimationTransform::HandleFrame() {
  if (!_isInterpolate) return;
  _deltaTime += Engine::Time::Delta();
  Owner().SetLocalScale(_initalScale + (_finalScale - _initalScale) * _curve->At(_deltaTime));
  _isInterpolate = _deltaTime < _curve->LastTime();
}

}  // namespace Quib
