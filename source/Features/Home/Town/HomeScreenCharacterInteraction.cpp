#include "source/Features/Home/Town/HomeScreenCharacterInteraction.h"

#include "framework/UI/UIManager.h"
#include "source/Features/Characters/CharactersStates.h"
#include "source/Features/Collection/CollectionFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(HomeScreenCharacterInteraction, Engine::Component);

void HomeScreenCharacterInteraction::NotifyClick() {
  OnClick.Raise();
  The<CollectionFacade>()->SelectCharacter(Id);
  Morvent::UIManager::Instance().ChangeState(CharactersStates::COLLECTION_STATS);
}

}  // namespace Quib
