#include "source/Features/Characters/Figures/CharacterObjectFactoryHomeScreen.h"

#include "source/Common/Sound/QuibSoundDispatcher.h"
#include "source/Features/Home/Town/HomeScreenCharacterController.h"
#include "source/Features/Home/Town/HomeScreenCharacterInteraction.h"

namespace Quib {

void CharacterObjectFactoryHomeScreen::ProcessInstance(CharacterInstanceHandle& figure,
                                                       Engine::Callback<void()> ready) {
  auto& instance = *figure.Instance();
  instance.Add<HomeScreenCharacterInteraction>().Id = figure.Id();
  // A character whose walking speed is unknown stays in its place.
  FindWalkSpeed(figure.Id(), [controller = Engine::Ref(&instance.Add<HomeScreenCharacterController>())](float speed) {
    if (controller) controller->Speed = speed;
  });
  Engine::Destroy(instance.Find<QuibSoundDispatcher>());  // their steps aren't heard in the town
  OverrideAnimations(figure, EAnimationContext::CityBuilderOrShowBiz, std::move(ready));
}

}  // namespace Quib
