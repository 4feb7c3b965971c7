#include "source/Features/Characters/Figures/CharacterRenderTextureCameraManager.h"

#include "engine/animation/Animator.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Features/BattleView/Stage/CharacterModelScaleData.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Characters/CharacterMessages.h"
#include "source/Features/Characters/Figures/CharacterObjectFactoryUnlock.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Morvent::MessageRouter;
using Self = CharacterRenderTextureCameraManager;

DESCRIBE(CharacterRenderTextureCameraManager, Engine::Component, characterTransform, cycleAnimationTrigger,
         specialAnimationTrigger, cycleAnimationTime);

void CharacterRenderTextureCameraManager::HandleEnable() {
  MessageRouter::AddListener<RequestLoadCharModelMessage>(Engine::Bind<&Self::OnLoadCharRenderTexture>(this));
  MessageRouter::AddListener<RequestUnloadCharModelMessage>(Engine::Bind<&Self::OnUnloadCharRenderTexture>(this));
}
void CharacterRenderTextureCameraManager::HandleDisable() {
  MessageRouter::RemoveListener<RequestLoadCharModelMessage>(Engine::Bind<&Self::OnLoadCharRenderTexture>(this));
  MessageRouter::RemoveListener<RequestUnloadCharModelMessage>(Engine::Bind<&Self::OnUnloadCharRenderTexture>(this));
  Clear();
}

void CharacterRenderTextureCameraManager::OnLoadCharRenderTexture(const RequestLoadCharModelMessage& message) {
  Clear();
  const auto character = The<CharacterFacade>()->GetCharacterByGameItemId(message.CharacterId);
  if (!character) {
    if (message.OnCharacterLoaded) message.OnCharacterLoaded(false);
    return;
  }
  FigurePlace place = FigurePlace::OnPodium(characterTransform ? characterTransform : &Owner());
  *place.LocalScale = *place.LocalScale * The<CharacterModelScaleData>()->Of(character->GameItem->Name());
  auto show = [this, message](const ShownCharacter::Handle& figure) {
    if (message.OnCharacterLoaded) message.OnCharacterLoaded(figure != nullptr);
    const auto animator = _character.Animator();
    if (!animator || !message.CycleAnimation) return;
    if (message.IsSpecialAnimation) {
      animator->SetTrigger(specialAnimationTrigger);
    } else {
      StartRoutine(CycleAnimation());
    }
  };
  const auto factory = The<CharacterObjectFactoryUnlock>();
  _character.Show(*factory, message.CharacterId, place, factory->UILayer(), 0, Engine::Bind(this, std::move(show)));
}
void CharacterRenderTextureCameraManager::OnUnloadCharRenderTexture(const RequestUnloadCharModelMessage&) { Clear(); }

void CharacterRenderTextureCameraManager::Clear() {
  StopAllRoutines();
  _character.Clear();
}

// Repeats the animation, but only while the character is idle, so that no other animation is interrupted.
Engine::Routine CharacterRenderTextureCameraManager::CycleAnimation() {
  while (const auto animator = _character.Animator()) {
    if (animator->State().Name == Engine::NameId("idle")) animator->SetTrigger(cycleAnimationTrigger);
    co_await Engine::Seconds(cycleAnimationTime);
  }
}

}  // namespace Quib
