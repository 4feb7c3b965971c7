#include "source/Features/Characters/Portraits/CharacterViewModel.h"

#include "framework/UI/UIManager.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Characters/CharactersStates.h"
#include "source/Features/Collection/CollectionFacade.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(CharacterViewModel, ViewModel, CharacterGameItem, HasCharacter, Level, EvoLevel, Rarity, Power, Stars,
         TazoIndex, SkinModel, Unlocked, GameItemName, GoToStats);

void CharacterViewModel::SetData(const Engine::Any& data) {
  ViewModel::SetData(data);
  if (const auto* id = data.As<std::string>()) {
    if (const auto character = The<CharacterFacade>()->GetCharacterByPlayerItemId(*id)) _characterDataInfo = character;
  }
  Unlocked = _characterDataInfo && _characterDataInfo->Unlocked();
  if (!_characterDataInfo) return ShowEmpty();
  ShowCharacter(*_characterDataInfo);
  GameItemName = _characterDataInfo->GameItem->Name() + "_name";
}

void CharacterViewModel::ResetData(const Engine::Any& data) {
  ViewModel::ResetData(data);
  SetData(data);
}

void CharacterViewModel::GoToStats() {
  if (!_characterDataInfo) return;
  const std::string& id = _characterDataInfo->GameItemId();
  The<CollectionFacade>()->SelectCharacter(id);
  Morvent::UIManager::Instance().ChangeState(CharactersStates::COLLECTION_STATS, id);
}

}  // namespace Quib
