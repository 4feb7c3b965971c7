#include "source/Common/Animation/Unused/TriggerAnimatorOnEnable.h"

namespace Quib {

DESCRIBE(TriggerAnimatorOnEnable, Engine::Component, TriggerName, _animator);

void TriggerAnimatorOnEnable::HandleEnable() {
  if (!_animator) _animator = Owner().Find<Engine::Animator>();
  if (_animator) _animator->SetTrigger(TriggerName);
}

}  // namespace Quib
