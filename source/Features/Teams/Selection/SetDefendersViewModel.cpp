#include "source/Features/Teams/Selection/SetDefendersViewModel.h"

#include "source/Features/Crates/CrateDataInfo.h"
#include "source/Features/Teams/TeamSelectionContext.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "source/Game/Screens/BackButtonFacade.h"
#include "source/Game/Screens/TutorialStatus.h"
#include "source/Game/Screens/UiFlowFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(SetDefendersViewModel, TeamSelectionViewModel, IsDefaultSetDefender, ActivateDefend, ActivateDefendVadov,
         CrateTier, CrateIcon, RibbonColor, GoBack, _defaultRibbonColor);

void SetDefendersViewModel::SetScreenData(const Engine::Any& data) {
  TeamSelectionViewModel::SetScreenData(data);
  _defence = std::dynamic_pointer_cast<SetDefendersTeamSelectionContext>(_context);
}

void SetDefendersViewModel::OnScreenShow() {
  TeamSelectionViewModel::OnScreenShow();
  _isOver = false;
  ActivateDefendVadov = The<UiFlowFacade>()->PeekCrateUiState() == UiStateHelper::EndMatch;
  ActivateDefend = !ActivateDefendVadov;
  const auto crate = _defence ? _defence->CrateDataInfo : nullptr;
  IsDefaultSetDefender = crate != nullptr;
  CrateIcon = crate ? crate->GameItem : nullptr;
  CrateTier = CrateIcon.Value() ? CrateIcon.Value()->TierLocKey() : "";
}
void SetDefendersViewModel::HandleArt(const TeamSelectionArt& art) {
  TeamSelectionViewModel::HandleArt(art);
  RibbonColor = art.RibbonColor.value_or(_defaultRibbonColor);
}

// If the player leaves without a team, the mode that needs one is informed.
void SetDefendersViewModel::OnScreenHide() {
  TeamSelectionViewModel::OnScreenHide();
  const auto defence = _defence;
  if (!std::exchange(_isOver, true) && defence && defence->CloseCallback) defence->CloseCallback(false);
}

// During the tutorial the player isn't asked about empty slots.
void SetDefendersViewModel::Finish(bool isConfirmed) {
  if (_isOver || !IsReadyToFight() || MustConfirm(isConfirmed || TutorialStatus::IsStepActive())) return;
  const auto selection = The<TeamSelectionFacade>();
  const auto context = _context;
  const bool isAssigned = context && context->OnTeamSelectionCompleted &&
                          context->OnTeamSelectionCompleted(selection->GetPlayerTeam(), *context);
  if (context && context->OnTeamSelectionCompleted && !isAssigned) return UpdateSelectionBindings();
  _isOver = _defence && _defence->CloseCallback;  // otherwise the player may still change the team
  selection->FinishSetDefendersSelection(isAssigned);
}

void SetDefendersViewModel::GoBack() { The<BackButtonFacade>()->GoBack(); }

}  // namespace Quib
