#include "source/Common/Bindings/AlphaBindings.h"

#include <algorithm>

#include "engine/ui/Graphic.h"
#include "source/Common/Logging/QuibDebug.h"

namespace Quib {

DESCRIBE(CanvasGroupAlphaActivatorBinding, Binding, _canvasGroup, _inverse, _inactiveAlpha, _activeAlpha,
         _smoothTransition, _transitionDelay);
DESCRIBE(CanvasGroupAlphaBinding, Binding);

void CanvasGroupAlphaActivatorBinding::HandleSceneStart() {
  Binding::HandleSceneStart();
  if (!_canvasGroup) QuibDebug::LogErrorFormat("{0} has no canvas group to fade", Owner().Name);
}

void CanvasGroupAlphaActivatorBinding::SetValue(const Engine::Any& value) {
  if (!_canvasGroup) return;
  const bool isActive = value.ToBool() != _inverse;
  _targetAlpha = isActive ? _activeAlpha : _inactiveAlpha;
  _originAlpha = isActive ? _inactiveAlpha : _activeAlpha;
  _isTransitioning = _smoothTransition && !_isFirstSetValueCall;
  _isFirstSetValueCall = false;
  if (!_isTransitioning) {
    _canvasGroup->Alpha = _targetAlpha;
  } else if (_originAlpha == _targetAlpha) {
    _transitionDelaySum = 0;
  } else {
    const float covered = (_canvasGroup->Alpha - _originAlpha) / (_targetAlpha - _originAlpha);
    _transitionDelaySum = std::clamp(covered, 0.0f, 1.0f) * _transitionDelay;
  }
}

void CanvasGroupAlphaActivatorBinding::HandleFrame() {
  if (!_isTransitioning || !_canvasGroup) return;
  _transitionDelaySum += Engine::Time::Delta();
  _isTransitioning = _transitionDelaySum < _transitionDelay;
  const float covered = _isTransitioning ? _transitionDelaySum / _transitionDelay : 1;
  _canvasGroup->Alpha = Engine::Lerp(_originAlpha, _targetAlpha, covered);
}

void CanvasGroupAlphaActivatorBinding::HandleDisable() { _isFirstSetValueCall = true; }

void CanvasGroupAlphaBinding::SetValue(const Engine::Any& value) {
  if (!std::exchange(_hasCanvasGroupReference, true)) _canvasGroupInstance = Owner().Find<Engine::CanvasGroup>();
  if (_canvasGroupInstance) _canvasGroupInstance->Alpha = float(value.ToNumber());
}

}  // namespace Quib
