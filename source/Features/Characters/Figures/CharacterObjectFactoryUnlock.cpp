#include "source/Features/Characters/Figures/CharacterObjectFactoryUnlock.h"

namespace Quib {

void CharacterObjectFactoryUnlock::ProcessInstance(CharacterInstanceHandle& figure, Engine::Callback<void()> ready) {
  OverrideAnimations(figure, EAnimationContext::Unlock, std::move(ready));
}

}  // namespace Quib
