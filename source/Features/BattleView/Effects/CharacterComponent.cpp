#include "source/Features/BattleView/Effects/CharacterComponent.h"

#include "source/Common/Animation/AnimationBuffer.h"
#include "source/Features/BattleView/Animation/AnimationCommand.h"
#include "source/Features/BattleView/Director/QuibVadovView.h"
#include "source/Features/BattleView/Director/VadovViewConstants.h"
#include "source/Features/BattleView/Effects/BaseFadeAnimationComponent.h"
#include "source/Features/BattleView/NewVadovFacade.h"
#include "source/Features/BattleView/Stage/FollowerComponent.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(CharacterComponent, BaseSceneComponent);
DESCRIBE(AnimationComponent, BaseSceneComponent, CanBlend);
DESCRIBE(EventDispatcherComponent, BaseSceneComponent, SendCommand, _flushEventsToConsole, CommandsToDebug);

// ---- Disappearing and reappearing

void CharacterComponent::SetUpComponent(DeathAnimationComponent& deathComponent,
                                        ReviveAnimationComponent& reviveComponent,
                                        FollowerComponent& followerComponent) {
  _deathAnimationComponent = deathComponent;
  _reviveAnimationComponent = reviveComponent;
  _followerComponent = followerComponent;
}

void CharacterComponent::PlayFadeOutAnimation() {
  _followerComponent->SetEnabled(false);  // the fighter stays where it falls
  Play(*_deathAnimationComponent, *_reviveAnimationComponent);
}

void CharacterComponent::PlayFadeInAnimation() {
  // Needed for a fighter that starts the battle knocked out, because it has never dissolved.
  if (!Owner().IsActive()) _reviveAnimationComponent->Show(0);
  Owner().SetActive(true);
  _followerComponent->SetEnabled(true);
  Play(*_reviveAnimationComponent, *_deathAnimationComponent);
}

void CharacterComponent::Play(BaseFadeAnimationComponent& fade, BaseFadeAnimationComponent& ended) const {
  fade.Owner().SetPosition(Owner().Position());
  fade.Owner().SetRotation(Owner().Rotation());
  ended.ResetTrigger();
  fade.PlayFadeAnimation(Owner().Layer);
}

void CharacterComponent::HideCharacterMesh() { Owner().SetActive(false); }

// ---- The logo on a fighter's clothes

static Engine::Ref<Engine::SceneObject> FindBelow(const Engine::SceneObject& parent, std::string_view name) {
  for (Engine::SceneObject* child : parent.Children()) {
    if (child->Name == name) return child;
    if (const auto found = FindBelow(*child, name)) return found;
  }
  return {};
}

void CharacterComponent::HandleSceneStart() {
  const auto attack = FindBelow(Owner(), "logo_attack"), defense = FindBelow(Owner(), "logo_defense");
  if (!attack || !defense) return;
  const bool isAttacker = Owner().Layer == VadovViewConstants::AttackerSceneLayer();
  attack->SetActive(isAttacker);
  defense->SetActive(!isAttacker);
}

// ---- Clips and their commands

Engine::Ref<IAnimationBuffer> AnimationComponent::GetAnimationBuffer() const {
  return Owner().Find<IAnimationBuffer>();
}

void EventDispatcherComponent::SendCommand(const std::string& command) const {
  const auto view = The<NewVadovFacade>()->VadovView.As<QuibVadovView>();
  if (view) view->Commands->HandleCommand(command, SceneObject());
}

}  // namespace Quib
