#include "source/Features/Characters/Figures/CharacterObjectFactoryUnlock.h"

#include "source/Features/Gacha/Unlock/PrizeCharacterVfxComponent.h"

namespace Quib {

void CharacterObjectFactoryUnlock::ProcessInstance(CharacterInstanceHandle& figure, Engine::Callback<void()> ready) {
  const Engine::Ref<PrizeCharacterVfxComponent> effects = figure.Instance()->Add<PrizeCharacterVfxComponent>();
  OverrideAnimations(figure, EAnimationContext::Unlock, [effects, ready = std::move(ready)] {
    if (effects) effects->LoadVfxFromAnimatorEvents(ready);
  });
}

}  // namespace Quib
