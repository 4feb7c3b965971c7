#pragma once

#include <string>

#include "engine/animation/Animator.h"

namespace Quib {

// Sets a trigger of an animator, by default the one beside it, whenever it is enabled.
class TriggerAnimatorOnEnable : public Engine::Component {
 public:
  std::string TriggerName;
  void HandleEnable() override;

 private:
  Engine::Ref<Engine::Animator> _animator;
  DESCRIBED(TriggerAnimatorOnEnable)
};

}  // namespace Quib
