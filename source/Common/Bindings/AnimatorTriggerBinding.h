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
  Engine::Ref<Engine::Animator> _animator;  // null: the one on its object
  bool _resetTriggers = false;              // resets all other triggers first
  DESCRIBED(AnimatorTriggerBinding)
};

}  // namespace Quib
