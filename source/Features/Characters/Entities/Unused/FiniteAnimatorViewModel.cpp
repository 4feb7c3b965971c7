/*
 * Switches one animator on and off on request.
 */
#include "source/Features/Characters/Entities/Unused/FiniteAnimatorViewModel.h"

#include "engine/animation/Animator.h"

namespace Quib {

DESCRIBE(FiniteAnimatorViewModel, ViewModel, EnableAnimator, DisableAnimator, _animator);

void FiniteAnimatorViewModel::HandleCreation() {
  ViewModel::HandleCreation();
  // An authored animator takes precedence over the search. Both switches below need the reference,
  // so it is settled at creation.
  if (!_animator) _animator = Owner().Find<Engine::Animator>();
}
void FiniteAnimatorViewModel::EnableAnimator() { _animator->SetEnabled(true); }
void FiniteAnimatorViewModel::DisableAnimator() { _animator->SetEnabled(false); }

}  // namespace Quib
