#include "source/Features/Characters/Figures/VoiceOverDispatcher.h"

#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Sound/IAudioPlayerFacade.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterMessages.h"
#include "source/Features/Collection/CollectionFacade.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Morvent::MessageRouter;

DESCRIBE(VoiceOverDispatcher, Engine::Component, PlayVoiceOver);

void VoiceOverDispatcher::HandleEnable() {
  MessageRouter::AddListener<CharacterLevelUpMessage>(Engine::Bind<&VoiceOverDispatcher::HandleLevelUp>(this));
  MessageRouter::AddListener<CharacterRankUpMessage>(Engine::Bind<&VoiceOverDispatcher::HandleRankUp>(this));
}
void VoiceOverDispatcher::HandleDisable() {
  MessageRouter::RemoveListener<CharacterLevelUpMessage>(Engine::Bind<&VoiceOverDispatcher::HandleLevelUp>(this));
  MessageRouter::RemoveListener<CharacterRankUpMessage>(Engine::Bind<&VoiceOverDispatcher::HandleRankUp>(this));
}
void VoiceOverDispatcher::HandleLevelUp(const CharacterLevelUpMessage&) { _isUpgrade = true; }
void VoiceOverDispatcher::HandleRankUp(const CharacterRankUpMessage&) { _isUpgrade = true; }

void VoiceOverDispatcher::PlayVoiceOver() const {
  const auto player = The<IAudioPlayerFacade>();
  const auto collection = The<CollectionFacade>();
  const auto character = collection ? collection->GetSelectedCharacterInfo() : nullptr;
  if (!player || !character) return;
  player->PlayVoiceOver(_isUpgrade ? "character_upgrade" : "character_unlock", character->GameItem->Name());
}

}  // namespace Quib
