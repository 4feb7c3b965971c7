#include "source/Common/Bindings/AnimatorTriggerBinding.h"

#include "engine/animation/Animator.h"

namespace Quib {

DESCRIBE(AnimatorTriggerBinding, Binding, _animator, _resetTriggers);

void AnimatorTriggerBinding::SetValue(const Engine::Any& value) {
  const auto* trigger = value.As<std::string>();
  if (!trigger || trigger->empty()) return;
  if (!_animator) _animator = Owner().Find<Engine::Animator>();
  if (!_animator) return;
  if (_resetTriggers) {
    for (const auto& parameter : _animator->Parameters()) {
      const bool isOther = parameter.Kind == Engine::ParameterKind::Trigger && parameter.Name != *trigger;
      if (isOther) _animator->ResetTrigger(parameter.Id());
    }
  }
  _animator->SetTrigger(*trigger);
}

}  // namespace Quib
