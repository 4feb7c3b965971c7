#include "source/Features/Characters/Portraits/Unused/TappableCharacterTazoViewModel.h"

#include "framework/UI/UIManager.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharactersStates.h"
#include "source/Features/Collection/CollectionFacade.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(TappableCharacterTazoViewModel, CharacterTazoViewModel, OnClick);

void TappableCharacterTazoViewModel::OnClick() {
  if (!_characterDataInfo || _characterDataInfo->Unlocked()) return;
  The<CollectionFacade>()->SelectCharacter(_characterDataInfo->GameItemId());
  Morvent::UIManager::Instance().ChangeState(CharactersStates::COLLECTION_STATS);
}

}  // namespace Quib
