#pragma once

#include "engine/animation/Curve.h"
#include "engine/ui/Graphic.h"

namespace Quib {

// Fades a text and a picture along their curves: in from 0 to 1, out from 1 to -1.
class UIAnimationTransition : public Engine::Component {
 public:
  void DoTransition(bool show);
  void HandleFrame() override;

 private:
  Engine::Curve _textTransitionCurve, _imageTransitionCurve;  // of the alpha
  Engine::Ref<Engine::Label> _targetText;                     // stays as it is
  Engine::Ref<Engine::Label> _targetTextMeshPro;
  Engine::Ref<Engine::Image> _targetImage;
  float _speed = 1;
  float _timer = 0;
  float _direction = 1;
  DESCRIBED(UIAnimationTransition)
};

}  // namespace Quib
