#include "source/Common/ViewModels/SmoothFill.h"

#include <algorithm>
#include <cmath>

namespace Quib {

static constexpr float _unseen = 0.001f;  // less than a pixel of any bar

void SmoothFill::Set(float value) {
  Engine::Routines::Stop(_filling);
  _bar = _target = value;
}

void SmoothFill::GoTo(float value, float speed) {
  _target = value;
  _speed = speed;
  if (!_filling.IsRunning()) _filling = Engine::Routines::Start(Fill());
}

Engine::Routine SmoothFill::Fill() {
  while (std::abs(_target - _bar.Value()) > _unseen) {
    _bar = std::lerp(_bar.Value(), _target, std::clamp(Engine::Time::Delta() * _speed, 0.0f, 1.0f));
    co_await Engine::NextFrame();
  }
  _bar = _target;
}

}  // namespace Quib
