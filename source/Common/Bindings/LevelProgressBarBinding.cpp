#include "source/Common/Bindings/LevelProgressBarBinding.h"

#include <algorithm>

#include "engine/ui/UiRect.h"
#include "source/Common/Bindings/LevelProgressModel.h"

namespace Quib {

DESCRIBE(LevelProgressBarBinding, Binding, Speed, Curve);

static constexpr float _lowerBound = 0.1f;      // it never looks empty
static constexpr float _framesOfTheCurve = 30;  // a second

void LevelProgressBarBinding::HandleCreation() { _rectTransform = Owner().Find<Engine::UiRect>(); }

void LevelProgressBarBinding::SetValue(const Engine::Any& value) {
  const auto* model = value.As<LevelProgressModel>();
  if (!model) return;
  if (model->ForceFromLevel >= 0) {
    _loops = model->Level - model->ForceFromLevel;
  } else if (_level != 0) {
    _loops = model->Level - _level;
  }
  _level = model->Level;
  _currValue = std::exchange(_target, std::clamp(model->XpProportion, _lowerBound, 1.0f));
  _elapsedTime = 0;
  _active = true;
}

void LevelProgressBarBinding::HandleFrame() {
  if (!_active) return;
  const float passed = Engine::Time::Delta();
  _elapsedTime += passed;
  float place = _currValue + Curve.At(_elapsedTime * Speed) * passed * _framesOfTheCurve;
  if (_loops >= 1) {
    if (place >= 1) {
      --_loops;
      place = 0;
    }
  } else if (place >= _target) {
    place = _target;
    _active = false;
  }
  SetEdge(std::max(place, _lowerBound));
}

void LevelProgressBarBinding::HandleDisable() {
  if (!_active) return;
  SetEdge(_target);
  _target = 0;
  _level = _loops = 0;
  _active = false;
}

void LevelProgressBarBinding::SetEdge(float place) {
  _currValue = place;
  if (_rectTransform) _rectTransform->AnchorMax.X = place;
}

}  // namespace Quib
