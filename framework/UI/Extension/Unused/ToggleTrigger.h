#pragma once

#include "engine/animation/Animator.h"
#include "engine/ui/Controls.h"

namespace Morvent {

// Keeps the animator's "isOn" equal to the toggle beside it.
class ToggleTrigger : public Engine::Component {
 public:
  void OnValueChanged(bool isOn);
  void HandleCreation() override;
  void HandleFrame() override;

 private:
  Engine::Ref<Engine::Toggle> _toggle;
  Engine::Ref<Engine::Animator> _animator;
  DESCRIBED(ToggleTrigger)
};

}  // namespace Morvent
