#include "source/Features/BattleView/Effects/BaseFadeAnimationComponent.h"

#include "engine/animation/Animator.h"
#include "framework/Frames/EventProxy.h"
#include "framework/Scenes/GameObjectUtils.h"
#include "source/Features/BattleView/Director/QuibVadovView.h"
#include "source/Features/BattleView/Director/VadovViewConstants.h"
#include "source/Features/BattleView/Effects/CharacterComponent.h"
#include "source/Features/BattleView/Effects/FighterMaterials.h"
#include "source/Features/BattleView/Feedback/BattleEffectFeedbackManager.h"
#include "source/Features/BattleView/NewVadovFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Morvent::EventProxy;

DESCRIBE(BaseFadeAnimationComponent, Engine::Component, CutoutValue, _fadeOutDelay, _bodyTransformCopy);
DESCRIBE(DeathAnimationComponent, BaseFadeAnimationComponent);
DESCRIBE(ReviveAnimationComponent, BaseFadeAnimationComponent);

// Null: the fighter fades without a change of its shaders.
static Engine::Ref<BattleEffectFeedbackManager> EffectFeedback() {
  const auto view = The<NewVadovFacade>()->VadovView.As<QuibVadovView>();
  return view ? Engine::Ref(*view->EffectFeedback) : nullptr;
}

void BaseFadeAnimationComponent::SetUpComponent(Quib::CharacterComponent& character) { CharacterComponent = character; }

void BaseFadeAnimationComponent::PlayFadeAnimation(int32_t layer) {
  Morvent::GameObjectUtils::SetLayerRecursive(Owner(), layer);
  EventProxy::StopCoroutine(_fade);
  // Not a routine of the fighter, because the fade continues while the fighter is hidden.
  _fade = EventProxy::StartCoroutine(Fade());
}

void BaseFadeAnimationComponent::ResetTrigger() {
  EventProxy::StopCoroutine(_fade);
  if (const auto animator = Owner().Find<Engine::Animator>()) animator->SetBool(FadeTrigger(), false);
}

Engine::Routine BaseFadeAnimationComponent::Fade() {
  co_await Engine::Seconds(_fadeOutDelay);
  if (const auto looks = EffectFeedback()) looks->ChangeShaderMaterials(CharacterComponent->SceneObject(), "Hidden");
  const auto animator = Owner().Find<Engine::Animator>();
  if (animator) animator->SetBool(FadeTrigger(), true);
  do {
    co_await Engine::NextFrame();
    Show(CutoutValue);
  } while (animator && !HasCompleted());
  OnAnimationComplete();
}

void BaseFadeAnimationComponent::Show(float cutAmount) {
  static const Engine::NameId property = "_CutAmount";
  Engine::SceneObject& fighter = CharacterComponent->Owner();
  if (_bodyTransformCopy) fighter.SetLocalScale(_bodyTransformCopy->LocalScale());
  for (const auto& material : FighterMaterials(fighter)) material->Set(property, cutAmount);
}

void BaseFadeAnimationComponent::ResetMaterials() const {
  if (const auto looks = EffectFeedback()) looks->ResetShaderMaterials(CharacterComponent->SceneObject());
}

const char* DeathAnimationComponent::FadeTrigger() const {
  return VadovViewConstants::AnimationTriggers::FADE_OUT_NAME;
}
void DeathAnimationComponent::OnAnimationComplete() { CharacterComponent->HideCharacterMesh(); }

const char* ReviveAnimationComponent::FadeTrigger() const {
  return VadovViewConstants::AnimationTriggers::FADE_IN_NAME;
}
void ReviveAnimationComponent::OnAnimationComplete() { ResetMaterials(); }

}  // namespace Quib
