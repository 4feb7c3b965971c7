#include "source/Features/BattleView/Effects/BaseFadeAnimationComponent.h"

#include "engine/core/Error.h"
#include "source/Features/BattleView/Effects/CharacterComponent.h"

namespace Quib {

DESCRIBE(BaseFadeAnimationComponent, Engine::Component, CutoutValue, _fadeOutDelay, _bodyTransformCopy);
DESCRIBE(DeathAnimationComponent, BaseFadeAnimationComponent);
DESCRIBE(ReviveAnimationComponent, BaseFadeAnimationComponent);

void BaseFadeAnimationComponent::SetUpComponent(Quib::CharacterComponent&) {
  Engine::NotBuilt("BaseFadeAnimationComponent::SetUpComponent");
}
void BaseFadeAnimationComponent::PlayFadeAnimation(int32_t) {
  Engine::NotBuilt("BaseFadeAnimationComponent::PlayFadeAnimation");
}
void BaseFadeAnimationComponent::ResetTrigger() { Engine::NotBuilt("BaseFadeAnimationComponent::ResetTrigger"); }

}  // namespace Quib
