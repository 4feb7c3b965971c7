#include "source/Features/Characters/Figures/CharacterObjectFactoryHomeScreenBoss.h"

namespace Quib {

void CharacterObjectFactoryHomeScreenBoss::ProcessInstance(CharacterInstanceHandle& figure,
                                                           Engine::Callback<void()> ready) {
  OverrideAnimations(figure, EAnimationContext::CityBuilderOrShowBiz, std::move(ready));
}

}  // namespace Quib
