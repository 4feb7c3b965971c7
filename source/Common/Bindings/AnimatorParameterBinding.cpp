#include "source/Common/Bindings/AnimatorParameterBinding.h"

#include "engine/animation/Animator.h"

namespace Quib {

DESCRIBE(AnimatorParameterBinding, Binding, _parameterType, _parameterName, _inverseBoolean, _keepParameterCached);

void AnimatorParameterBinding::HandleSceneStart() {
  Binding::HandleSceneStart();
  _animator = Owner().Find<Engine::Animator>();
  _parameterHash = _parameterName;
  _started = true;
  if (!_targetValue.IsNone()) ApplyValue(TakeTargetValue());
}

void AnimatorParameterBinding::HandleEnable() {
  Binding::HandleEnable();
  if (_started && !_targetValue.IsNone()) SetValue(TakeTargetValue());
}

Engine::Any AnimatorParameterBinding::TakeTargetValue() {
  return _keepParameterCached ? _targetValue : std::exchange(_targetValue, {});
}

void AnimatorParameterBinding::SetValue(const Engine::Any& value) {
  const bool isActive = Owner().IsActiveInScene();
  if (!isActive || !_started || _keepParameterCached) _targetValue = value;
  if (isActive) ApplyValue(value);
}

void AnimatorParameterBinding::ApplyValue(const Engine::Any& value) {
  if (!_started || !_animator) return;
  _animator->SetEnabled(true);
  switch (_parameterType) {
    case EParameterType::Boolean:
      return _animator->SetBool(_parameterHash, value.ToBool() != _inverseBoolean);
    case EParameterType::Integer:
      return _animator->SetInt(_parameterHash, int32_t(value.ToInt()));
    case EParameterType::Float:
      return _animator->SetFloat(_parameterHash, float(value.ToNumber()));
    case EParameterType::Trigger:
      if (value.ToBool() != _inverseBoolean) _animator->SetTrigger(_parameterHash);
  }
}

}  // namespace Quib
