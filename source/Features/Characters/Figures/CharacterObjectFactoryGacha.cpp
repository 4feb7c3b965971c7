#include "source/Features/Characters/Figures/CharacterObjectFactoryGacha.h"

namespace Quib {

void CharacterObjectFactoryGacha::ProcessInstance(CharacterInstanceHandle& figure, Engine::Callback<void()> ready) {
  OverrideAnimations(figure, EAnimationContext::Gacha, std::move(ready));
}

}  // namespace Quib
