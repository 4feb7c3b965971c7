#pragma once

#include "source/Common/ViewModels/ViewModel.h"

namespace Engine {
struct Animator;
}

namespace Quib {

// Lets a screen switch an animator off while nothing moves.
class FiniteAnimatorViewModel : public ViewModel {
 public:
  void HandleCreation() override;
  void EnableAnimator();
  void DisableAnimator();

 private:
  Engine::Ref<Engine::Animator> _animator;  // null: the one on this object
  DESCRIBED(FiniteAnimatorViewModel)
};

}  // namespace Quib
