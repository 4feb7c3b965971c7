#include "framework/Components/Unused/AnimatorStatePreserver.h"

#include "engine/core/Error.h"
#include "engine/core/Log.h"

namespace Morvent {

using Engine::ParameterKind;

AnimatorParameter::AnimatorParameter(const Engine::Animator& animator, std::string parameterName,
                                     ParameterKind parameterType)
    : _parameterType(parameterType), _parameterName(std::move(parameterName)) {
  const float value = animator.Get(_parameterName);
  switch (parameterType) {
    case ParameterKind::Float:
      _data = value;
      break;
    case ParameterKind::Int:
      _data = int32_t(value);
      break;
    case ParameterKind::Bool:
      _data = value != 0;
      break;
    case ParameterKind::Trigger:
      break;
    default:
      throw Engine::OutOfRangeError(std::to_string(int32_t(parameterType)) + " isn't a parameter type.",
                                    "parameterType");
  }
}

void AnimatorStatePreserver::PushAnimatorState() {
  if (_hasStateStored) {
    Engine::Log::Warning(
        "AnimatorStatePreserver::PushAnimator() => Stacking multiple states is not currently supported!");
    return;
  }
  _animatorState.clear();
  for (int32_t layer = 0; layer < _animator->LayerCount(); ++layer) _animatorState.push_back(_animator->State(layer));
  for (const Engine::AnimatorParameter& parameter : _animator->Parameters()) {
    _parameters.emplace_back(*_animator, parameter.Name, parameter.Kind);
  }
  _hasStateStored = true;
}

void AnimatorStatePreserver::PopAnimatorState() {
  if (!_hasStateStored) {
    Engine::Log::Warning(
        "AnimatorStatePreserver::PopAnimatorState() => Must be called after pushing an animator state!");
    return;
  }
  _animator->Advance(0);
  for (size_t layer = 0; layer < _animatorState.size(); ++layer) {
    _animator->Play(_animatorState[layer].FullPath, int32_t(layer), _animatorState[layer].NormalizedTime);
  }
  for (const AnimatorParameter& parameter : _parameters) {
    if (const float* number = parameter.Data().As<float>()) _animator->SetFloat(parameter.ParameterName(), *number);
    if (const int32_t* number = parameter.Data().As<int32_t>()) _animator->SetInt(parameter.ParameterName(), *number);
    if (const bool* flag = parameter.Data().As<bool>()) _animator->SetBool(parameter.ParameterName(), *flag);
  }
  _parameters.clear();
  _animator->Advance(0);
  _hasStateStored = false;
}

}  // namespace Morvent
