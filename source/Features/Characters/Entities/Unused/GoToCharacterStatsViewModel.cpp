/*
 * Selects the entity's character in the collection, then changes to the state with its stats.
 * Without data nothing happens.
 */
#include "source/Features/Characters/Entities/Unused/GoToCharacterStatsViewModel.h"

#include "framework/UI/UIManager.h"
#include "source/Features/Characters/CharactersStates.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Features/Collection/CollectionFacade.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(GoToCharacterStatsViewModel, CharacterComponentViewModel, GoToCharacterStats);

void GoToCharacterStatsViewModel::GoToCharacterStats() {
  if (!_data()) return;
  // Comes before the state change, so that a screen that asks CollectionFacade for the selection
  // when it opens, as CharacterEvolutionViewModel does, gets this character.
  The<CollectionFacade>()->SelectCharacter(_data()->GameItem->Id());
  Morvent::UIManager::Instance().ChangeState(CharactersStates::COLLECTION_STATS);
}

}  // namespace Quib
