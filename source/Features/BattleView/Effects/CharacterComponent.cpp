#include "source/Features/BattleView/Effects/CharacterComponent.h"

#include "engine/core/Error.h"
#include "source/Common/Animation/AnimationBuffer.h"
#include "source/Features/BattleView/Effects/BaseFadeAnimationComponent.h"
#include "source/Features/BattleView/Stage/FollowerComponent.h"

namespace Quib {

DESCRIBE(CharacterComponent, BaseSceneComponent);
DESCRIBE(AnimationComponent, BaseSceneComponent, CanBlend);
DESCRIBE(EventDispatcherComponent, BaseSceneComponent, SendCommand, _flushEventsToConsole, CommandsToDebug);

void CharacterComponent::SetUpComponent(DeathAnimationComponent&, ReviveAnimationComponent&, FollowerComponent&) {
  Engine::NotBuilt("CharacterComponent::SetUpComponent");
}
void CharacterComponent::PlayFadeOutAnimation() { Engine::NotBuilt("CharacterComponent::PlayFadeOutAnimation"); }
void CharacterComponent::PlayFadeInAnimation() { Engine::NotBuilt("CharacterComponent::PlayFadeInAnimation"); }
void CharacterComponent::HideCharacterMesh() { Engine::NotBuilt("CharacterComponent::HideCharacterMesh"); }
void CharacterComponent::HandleSceneStart() { Engine::NotBuilt("CharacterComponent::HandleSceneStart"); }

Engine::Ref<IAnimationBuffer> AnimationComponent::GetAnimationBuffer() const {
  Engine::NotBuilt("AnimationComponent::GetAnimationBuffer");
}
void EventDispatcherComponent::SendCommand(const std::string&) const {
  Engine::NotBuilt("EventDispatcherComponent::SendCommand");
}

}  // namespace Quib
