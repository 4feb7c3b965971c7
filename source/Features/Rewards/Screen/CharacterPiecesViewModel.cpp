#include "source/Features/Rewards/Screen/CharacterPiecesViewModel.h"

#include "source/Features/ResourceSearch/ResourceSearchFacade.h"
#include "source/Features/Rewards/PiecesCounter.h"
#include "source/Features/Store/StorePurchasedItems.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(CharacterPiecesViewModel, InitializableViewModel, CharacterIcon, CharacterRarity, CharacterName,
         PiecesReceived, PiecesCounter, PiecesRequired, PiecesColor, PiecesProgress, HasUnlockOrActivateMessage,
         ReadyToUnlockOrActivateMessage, HighlightCharacter, RevealCharacterTrigger, SkipRevealTrigger,
         StartCharacterDescription, StartDescription, StartPiecesCounting);

void CharacterPiecesViewModel::ShowPieces(const std::shared_ptr<GICharacter>& character, int32_t amount, int32_t rarity,
                                          const CharacterPiecesProgress& progress) {
  StopRoutine(_counting);
  _isSkipped = false;
  _required = progress.PiecesRequired;
  _from = progress.HasStartCountPieces() ? progress.StartCount : std::max(0, progress.PiecesOwned - amount);
  _to = std::max(progress.EndCountPieces(), _from + amount);  // several rewards of one character may be shown as one
  CharacterIcon = character;
  CharacterRarity = rarity;
  CharacterName = progress.CharacterName;
  PiecesReceived = std::to_string(amount);
  PiecesRequired = progress.PiecesRequiredMessage;
  ReadyToUnlockOrActivateMessage = progress.UnlockOrActivateMessage;
  const auto search = The<ResourceSearchFacade>();
  HighlightCharacter = search && character && search->IsLookingForCharacter(*character);
  RevealCharacterTrigger = SkipRevealTrigger = StartCharacterDescription = false;
  ShowCount(_from);
}

void CharacterPiecesViewModel::OnHide() {
  InitializableViewModel::OnHide();
  StopRoutine(_counting);
  StartCharacterDescription = false;
}

void CharacterPiecesViewModel::ShowCount(int32_t pieces) {
  const bool isEnough = pieces >= _required;
  PiecesCounter = std::to_string(pieces);
  PiecesColor = isEnough ? Quib::PiecesCounter::Enough : Quib::PiecesCounter::Normal;
  PiecesProgress = isEnough ? 1 : float(pieces) / float(_required);
  HasUnlockOrActivateMessage = isEnough && !ReadyToUnlockOrActivateMessage.Value().empty();
}

void CharacterPiecesViewModel::StartPiecesCounting() {
  StopRoutine(_counting);
  if (_isSkipped) return;  // then the final number is shown already
  _counting =
      StartRoutine(Quib::PiecesCounter::Run(_from, _to, Engine::Bind<&CharacterPiecesViewModel::ShowCount>(this)));
}

void CharacterPiecesViewModel::Skip() {
  StopRoutine(_counting);
  _isSkipped = true;
  SkipRevealTrigger = true;
  StartDescription();
  ShowCount(_to);
}

}  // namespace Quib
