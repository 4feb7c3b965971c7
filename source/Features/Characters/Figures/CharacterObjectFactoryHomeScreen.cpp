#include "source/Features/Characters/Figures/CharacterObjectFactoryHomeScreen.h"

namespace Quib {

void CharacterObjectFactoryHomeScreen::ProcessInstance(CharacterInstanceHandle& figure,
                                                       Engine::Callback<void()> ready) {
  OverrideAnimations(figure, EAnimationContext::CityBuilderOrShowBiz, std::move(ready));
}

}  // namespace Quib
