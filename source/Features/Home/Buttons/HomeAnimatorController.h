#pragma once

#include "source/Common/ViewModels/QuibUIActivator.h"

namespace Quib {

class UIAnimationTransition;
struct SetInputMessage;

// Fades the interface over the town out while touches move something else, such as the missions, and in again
// afterwards.
class HomeAnimatorController : public Engine::Component {
 public:
  void HandleSceneStart() override;

 private:
  void HandleInput(const SetInputMessage& message);
  void Trigger(bool show);

  bool _isAtHome = false;
  float _triggerDelay = 0;  // seconds
  std::vector<Engine::Ref<UIAnimationTransition>> _transitions;
  DESCRIBED(HomeAnimatorController)
};

}  // namespace Quib
