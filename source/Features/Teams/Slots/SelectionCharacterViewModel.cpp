#include "source/Features/Teams/Slots/SelectionCharacterViewModel.h"

#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(SelectionCharacterViewModel, CharacterComponentViewModel);

void SelectionCharacterViewModel::HandleEnable() {
  CharacterComponentViewModel::HandleEnable();
  The<TeamSelectionFacade>()->OnTeamCharacterChanged.Add(
      Engine::Bind<&SelectionCharacterViewModel::HandleSelectionUpdated>(this));
  HandleSelectionUpdated();
}
void SelectionCharacterViewModel::HandleDisable() {
  if (const auto selection = The<TeamSelectionFacade>()) {
    selection->OnTeamCharacterChanged.Remove(Engine::Bind<&SelectionCharacterViewModel::HandleSelectionUpdated>(this));
  }
  CharacterComponentViewModel::HandleDisable();
}
void SelectionCharacterViewModel::HandleSetData(const std::shared_ptr<GICharacterAttributeData>&) {
  HandleSelectionUpdated();
}

std::shared_ptr<CharacterDataInfo> SelectionCharacterViewModel::Character() const {
  const auto& attributes = _data();
  return attributes ? The<CharacterFacade>()->GetCharacterByGameItemId(attributes->GameItem->Id()) : nullptr;
}

}  // namespace Quib
