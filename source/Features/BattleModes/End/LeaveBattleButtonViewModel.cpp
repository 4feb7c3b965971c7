#include "source/Features/BattleModes/End/LeaveBattleButtonViewModel.h"

#include "source/Features/BattleModes/EndMatchFacade.h"
#include "source/Features/BattleModes/EndMatchSystem.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(LeaveBattleButtonViewModel, InitializableViewModel, IsInteractable, LeaveBattle);

void LeaveBattleButtonViewModel::Initialize() {
  _endMatchSystem = The<EndMatchSystem>();
  _endMatchFacade = The<EndMatchFacade>();
}

void LeaveBattleButtonViewModel::OnShow() {
  InitializableViewModel::OnShow();
  IsInteractable = false;
  _endMatchSystem->CallAfterResponse(Engine::Bind<&LeaveBattleButtonViewModel::OnEndMatch>(this));
}

void LeaveBattleButtonViewModel::LeaveBattle() { _endMatchFacade->LeaveBattleToBeforeTeamSelection(); }

}  // namespace Quib
