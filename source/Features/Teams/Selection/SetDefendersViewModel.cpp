#include "source/Features/Teams/Selection/SetDefendersViewModel.h"

#include "framework/UI/UIManager.h"
#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "source/Features/AllianceWars/AllianceWarsStates.h"
#include "source/Features/AllianceWars/AllianceWarsTeamSelection.h"
#include "source/Features/AllianceWars/AllianceWarsTotemInfo.h"
#include "source/Features/AllianceWars/Models/WarMapConfig.h"
#include "source/Features/Arena/ArenaInfoPopupContext.h"
#include "source/Features/Arena/ArenaTeamSelection.h"
#include "source/Features/Arena/ArenaTournamentAssets.h"
#include "source/Features/Arena/ArenaTournamentFacade.h"
#include "source/Features/Arena/ArenaTournamentInfo.h"
#include "source/Features/Crates/BankFacade.h"
#include "source/Features/Crates/CrateDataInfo.h"
#include "source/Features/InfoPopups/InfoButtonFacade.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "source/Game/Screens/BackButtonFacade.h"
#include "source/Game/Screens/TutorialStatus.h"
#include "source/Game/Screens/UiFlowFacade.h"
#include "source/Game/Services/Collaborator.h"

namespace Quib {

DESCRIBE(SetDefendersViewModel, TeamSelectionViewModel, IsDefaultSetDefender, IsArenaTournamentSetDefender,
         IsAllianceWarsSetDefender, ContextType, ActivateDefend, ActivateDefendVadov, TournamentTitle, CrateTier,
         CrateIcon, RibbonColor, IsRegionTitle, PhaseTimer, GoBack, OnTotemClick, OnAllianceWarsTotemClick,
         _defaultRibbonColor);

void SetDefendersViewModel::SetScreenData(const Engine::Any& data) {
  TeamSelectionViewModel::SetScreenData(data);
  _defence = std::dynamic_pointer_cast<SetDefendersTeamSelectionContext>(_context);
  _arena = std::dynamic_pointer_cast<SetDefendersArenaTeamSelectionContext>(_context);
  _war = std::dynamic_pointer_cast<AllianceWarsSetDefendersContext>(_context);
}

void SetDefendersViewModel::OnScreenShow() {
  TeamSelectionViewModel::OnScreenShow();
  _isOver = false;
  ActivateDefendVadov = The<UiFlowFacade>()->PeekCrateUiState() == UiStateHelper::EndMatch;
  ActivateDefend = !ActivateDefendVadov;
  IsArenaTournamentSetDefender = _arena != nullptr;
  IsAllianceWarsSetDefender = _war != nullptr;
  IsDefaultSetDefender = !_arena && !_war;
  ContextType = _war ? 1 : 0;
  RibbonColor = _defaultRibbonColor;
  IsRegionTitle = HasTotem = false;
  if (_arena) {
    TournamentTitle = Title = _arena->Tournament->TitleLocKey();
    ShowTournament(*_arena->Tournament);
  } else if (_war) {
    ShowWar();
  } else if (_defence && _defence->BankDataInfo) {
    ShowBank();
  }
}

void SetDefendersViewModel::ShowBank() {
  const auto& crate = _defence->CrateDataInfo->GameItem;
  Title = _defence->BankDataInfo->Name();
  CrateTier = crate ? crate->TierLocKey() : "";
  CrateIcon = crate;
}
void SetDefendersViewModel::ShowWar() {
  Title = _war->NodeConfig->Title;
  HasTotem = true;
  _clock.Set(The<AllianceWarsFacade>()->GetCurrentPhaseEndTimestamp());
}
void SetDefendersViewModel::HandleTournament(const ArenaTournamentAssets& art) {
  TeamSelectionViewModel::HandleTournament(art);
  RibbonColor = art.RibbonColor;
}

// If the player leaves without a team, the mode that has asked for one is told.
void SetDefendersViewModel::OnScreenHide() {
  TeamSelectionViewModel::OnScreenHide();
  HasTotem = false;
  _clock.Clear();
  const auto defence = _defence;
  if (!std::exchange(_isOver, true) && defence && defence->CloseCallback) defence->CloseCallback(false);
}

// During the tutorial the player isn't asked about empty slots.
void SetDefendersViewModel::Finish(bool isConfirmed) {
  if (_isOver || !MayFight() || AsksFirst(isConfirmed || TutorialStatus::IsStepActive())) return;
  const auto selection = The<TeamSelectionFacade>();
  const auto context = _context;
  const bool isAssigned = context && context->OnTeamSelectionCompleted &&
                          context->OnTeamSelectionCompleted(selection->GetPlayerTeam(), *context);
  if (context && context->OnTeamSelectionCompleted && !isAssigned) return UpdateSelectionBindings();
  _isOver = _defence && _defence->CloseCallback;  // otherwise the player may still change the team
  selection->FinishSetDefendersSelection(isAssigned);
}

void SetDefendersViewModel::GoBack() { The<BackButtonFacade>()->GoBack(); }

void SetDefendersViewModel::OnTotemClick() {
  if (!_arena) return;
  The<InfoButtonFacade>()->ShowInfoPopup(
      _arena->Tournament, The<ArenaTournamentFacade>()->GetTotemTargetTabForTournament(*_arena->Tournament));
}
void SetDefendersViewModel::OnAllianceWarsTotemClick() {
  if (!_war) return;
  Morvent::UIManager::Instance().ChangeState(AllianceWarsStates::ALLIANCE_WARS_TOTEM_POPUP_DEFENSE, _war->TotemInfo);
}

}  // namespace Quib
