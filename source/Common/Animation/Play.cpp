#include "source/Common/Animation/Play.h"

namespace Quib {

Engine::Routine Play(Engine::Ref<Engine::Animator> animator, Engine::NameId trigger, std::string state) {
  constexpr int32_t maxIdleFrames = 3;  // the animator takes the trigger in its next step
  if (!animator || !animator->IsActiveAndEnabled()) co_return;
  animator->SetTrigger(trigger);
  bool hasBegun = false;
  int32_t idleFrames = 0;
  co_await Engine::Until([&] {
    if (!animator || !animator->IsActiveAndEnabled()) return true;
    const Engine::StateInfo now = animator->State();
    const bool hasEnded = now.NormalizedTime >= 1;
    // While the trigger is still set, the state may be playing from an earlier time.
    const bool isThere = now.IsNamed(state) && animator->Get(trigger) == 0;
    if (isThere) hasBegun = true;
    if (hasBegun) return !isThere || hasEnded;
    return hasEnded && ++idleFrames > maxIdleFrames;  // the state before it may have to end first
  });
}

}  // namespace Quib
