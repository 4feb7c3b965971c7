#include "source/Common/Animation/UIAnimationTransition.h"

#include "engine/core/Time.h"

namespace Quib {

DESCRIBE(UIAnimationTransition, Engine::Component, _textTransitionCurve, _imageTransitionCurve, _targetText,
         _targetTextMeshPro, _targetImage, _speed, DoTransition);

void UIAnimationTransition::DoTransition(bool show) {
  _timer = show ? 0.0f : 1.0f;
  _direction = show ? 1.0f : -1.0f;
  SetEnabled(true);
}

void UIAnimationTransition::HandleFrame() {
  _timer += Engine::Time::Delta() * _direction * _speed;
  if (_targetImage) _targetImage->Color.A = _imageTransitionCurve.At(_timer);
  if (_targetTextMeshPro) _targetTextMeshPro->Color.A = _textTransitionCurve.At(_timer);
  if (_timer >= 1 || _timer <= -1) SetEnabled(false);
}

}  // namespace Quib
