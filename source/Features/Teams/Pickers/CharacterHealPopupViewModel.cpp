#include "source/Features/Teams/Pickers/CharacterHealPopupViewModel.h"

#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Features/Teams/Team.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "source/Game/Dialogs/ClosePopup.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(CharacterHealPopupViewModel, ViewModel, CharacterRows, ClosePopup);

void CharacterHealPopupViewModel::OnShow() {
  ViewModel::OnShow();
  auto team = The<TeamSelectionFacade>()->GetPlayerTeam()->GetCharactersAttributeData();
  std::erase(team, nullptr);
  CharacterRows = std::move(team);
}
void CharacterHealPopupViewModel::OnHide() {
  CharacterRows = {};
  ViewModel::OnHide();
}
void CharacterHealPopupViewModel::ClosePopup() { Quib::ClosePopup(*this); }

}  // namespace Quib
