#include "source/Features/Characters/Popups/CharacterManualClaimViewModel.h"

#include <sstream>

#include "framework/Sound/DoctorAudio.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Sound/IAudioPlayerFacade.h"
#include "source/Common/Sound/SoundMessages.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Collection/CollectionFacade.h"
#include "source/Features/Gacha/PrizeCharUnlockOrchestrator.h"
#include "source/Game/BattleData/BattleTexts.h"
#include "source/Game/Dialogs/ClosePopup.h"
#include "source/Game/Queue/QueueService.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(CharacterManualClaimViewModel, ViewModel, Title, CharacterName, Ratio, Character, UnlockCharacterButton,
         IgnoreCharacterUnlockButton, ClosePopup);

void CharacterManualClaimViewModel::HandleCreation() {
  ViewModel::HandleCreation();
  ListenWhileShown<&CharacterManualClaimViewModel::OnGenericSoundMessage>(this);
}

void CharacterManualClaimViewModel::SetData(const Engine::Any& data) {
  ViewModel::SetData(data);
  _character = data.TryShare<CharacterDataInfo>();
  if (!_character) return;
  Title = Localized("character_manual_claim_title");
  Character = _character->GameItem;
  CharacterName = GetLocalizedCharacterName(_character->GameItem->Name());
  Ratio = StringUtils::TryFormat("{0}/{1}", _character->Pieces(), _character->PiecesToUnlock());
}

void CharacterManualClaimViewModel::ClosePopup() { Quib::ClosePopup(*this); }

void CharacterManualClaimViewModel::UnlockCharacterButton() {
  const auto queue = The<QueueService>();
  queue->Active = false;  // no other popup may open before the character shows
  ClosePopup();
  queue->Active = true;
  if (!_character) return;
  The<PrizeCharUnlockOrchestrator>()->Unlock(_character->GameItemId());
  The<CollectionFacade>()->SelectCharacter(_character->GameItemId());
}
void CharacterManualClaimViewModel::IgnoreCharacterUnlockButton() {
  if (_character) The<CollectionFacade>()->DismissManualClaimForCharacter(_character->GameItemId());
  ClosePopup();
}

// For "playvo claim_{0}", plays the character's own line, else that of its family.
void CharacterManualClaimViewModel::OnGenericSoundMessage(const GenericSoundMessage& message) {
  std::istringstream words(message.Identifier);
  std::string command, format;
  if (!_character || !(words >> command >> format) || !command.starts_with("playvo")) return;
  std::string group = StringUtils::TryFormat(format, _character->GameItem->Name());
  if (!Morvent::DoctorAudio::HasRegisteredSoundGroup(group)) {
    group = StringUtils::TryFormat(format, _character->GetFamilyName());
  }
  The<IAudioPlayerFacade>()->Play2D(group, false);
}

}  // namespace Quib
