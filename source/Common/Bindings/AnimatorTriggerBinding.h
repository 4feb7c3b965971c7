#pragma once

#include "source/Common/ViewModels/Binding.h"

namespace Engine {
struct Animator;
}

namespace Quib {

// Fires the trigger that the value names.
class AnimatorTriggerBinding : public Binding {
 public:
  void SetValue(const Engine::Any& value) override;

 private:
  Engine::Ref<Engine::Animator> _animator;  // none: that of the object
  bool _resetTriggers = false;              // takes back all others first
  DESCRIBED(AnimatorTriggerBinding)
};

}  // namespace Quib
