#include "source/Features/Characters/Figures/CharacterObjectFactoryHomeScreen.h"

#include "source/Common/Sound/QuibSoundDispatcher.h"

namespace Quib {

void CharacterObjectFactoryHomeScreen::ProcessInstance(CharacterInstanceHandle& figure,
                                                       Engine::Callback<void()> ready) {
  Engine::Destroy(figure.Instance()->Find<QuibSoundDispatcher>());  // nobody hears their steps
  OverrideAnimations(figure, EAnimationContext::CityBuilderOrShowBiz, std::move(ready));
}

}  // namespace Quib
