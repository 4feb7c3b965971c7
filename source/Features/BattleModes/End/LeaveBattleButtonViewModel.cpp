#include "source/Features/BattleModes/End/LeaveBattleButtonViewModel.h"

#include "source/Features/BattleModes/EndMatchFacade.h"
#include "source/Features/BattleModes/EndMatchSystem.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/Collaborator.h"

namespace Quib {

DESCRIBE(LeaveBattleButtonViewModel, InitializableViewModel, IsButtonVisible, IsInteractable, LeaveBattle);

void LeaveBattleButtonViewModel::Initialize() {
  _endMatchSystem = The<EndMatchSystem>();
  _endMatchFacade = The<EndMatchFacade>();
}

void LeaveBattleButtonViewModel::OnShow() {
  InitializableViewModel::OnShow();
  // After a defeat in a tower other buttons ask whether to try again.
  IsButtonVisible = _endMatchSystem->IsVictory || !UIManagerUtils::IsAtUIState(UIStateConstants::END_MATCH_ENDURANCE);
  IsInteractable = false;
  _endMatchSystem->WhenAnswered(Engine::Bind<&LeaveBattleButtonViewModel::OnEndMatch>(this));
}

void LeaveBattleButtonViewModel::LeaveBattle() { _endMatchFacade->LeaveBattleToBeforeTeamSelection(); }

}  // namespace Quib
