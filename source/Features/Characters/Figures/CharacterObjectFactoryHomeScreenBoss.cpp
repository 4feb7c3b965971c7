#include "source/Features/Characters/Figures/CharacterObjectFactoryHomeScreenBoss.h"

#include "framework/Scenes/GameObjectUtils.h"

namespace Quib {

void CharacterObjectFactoryHomeScreenBoss::ProcessInstance(CharacterInstanceHandle& figure,
                                                           Engine::Callback<void()> ready) {
  auto& instance = *figure.Instance();
  Morvent::GameObjectUtils::SetLayerRecursive(instance, instance.Parent()->Layer);
  OverrideAnimations(figure, EAnimationContext::CityBuilderOrShowBiz, std::move(ready));
}

}  // namespace Quib
