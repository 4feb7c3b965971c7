#include "source/Features/Raids/Log/BattleLogItemTazoViewModel.h"

#include "source/Features/Characters/CharacterFacade.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(BattleLogItemTazoViewModel, InitializableViewModel, Level, EvoLevel, TazoIndex, Stars, Character);

void BattleLogItemTazoViewModel::OnShow() {
  ViewModelOf::OnShow();
  if (!_data) return;
  const auto character = The<GameItemFacade>()->GetGameItemById<GICharacter>(_data->CharacterItemId);
  Level = _data->Level;
  EvoLevel = _data->Evolution;
  Stars = CharacterFacade::GetStars(_data->Quality, _data->Promotion, 0);
  Character = character;
  if (character) TazoIndex = The<CharacterFacade>()->GetTazoIndex(character->Rarity(), _data->Evolution);
}

}  // namespace Quib
