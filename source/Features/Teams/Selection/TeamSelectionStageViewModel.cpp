#include "source/Features/Teams/Selection/TeamSelectionStageViewModel.h"

#include <algorithm>

#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Features/Teams/Team.h"
#include "source/Features/Teams/TeamSelectionContext.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "source/Features/Teams/TeamTabsFacade.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Self = TeamSelectionStageViewModel;

DESCRIBE(TeamSelectionStageViewModel, InitializableViewModel, PowerTitle, IsTeamSaved, TeamSavedAlpha,
         SelectionTeamTotalPower, HasLockedToon, EnableClearAllButton, EnableSaveButton, HideClearAllButton,
         HideTeamsButton, HideSaveButton, OnClearAllButtonPressed, OnTeamSelectButtonPressed, OnSaveButtonPressed);

void TeamSelectionStageViewModel::OnShow() {
  InitializableViewModel::OnShow();
  const auto selection = The<TeamSelectionFacade>();
  const auto& context = selection->CurrentContext();
  if (!context) return;  // then TeamSelectionActivatorViewModel opens the home screen
  const bool isAttack = context->BattleApproach() == EBattleApproach::Attack;
  PowerTitle = isAttack ? "ui_text_pre_battle_attacker_power" : "battle_assign_defense_team";
  UpdateSelection();
  selection->OnSelectionUpdated.Add(Engine::Bind<&Self::UpdateSelection>(this));
  selection->OnTeamCharacterChanged.Add(Engine::Bind<&Self::UpdateSelection>(this));
  The<TeamTabsFacade>()->OnPlayerTeamsUpdated.Add(Engine::Bind<&Self::HandleTeams>(this));
}
void TeamSelectionStageViewModel::OnHide() {
  InitializableViewModel::OnHide();
  if (const auto selection = The<TeamSelectionFacade>()) {
    selection->OnSelectionUpdated.Remove(Engine::Bind<&Self::UpdateSelection>(this));
    selection->OnTeamCharacterChanged.Remove(Engine::Bind<&Self::UpdateSelection>(this));
  }
  if (const auto tabs = The<TeamTabsFacade>()) {
    tabs->OnPlayerTeamsUpdated.Remove(Engine::Bind<&Self::HandleTeams>(this));
  }
  TeamSavedAlpha = 0.f;
}

void TeamSelectionStageViewModel::UpdateSelection() {
  const auto selection = The<TeamSelectionFacade>();
  const auto tabs = The<TeamTabsFacade>();
  Team& team = *selection->GetPlayerTeam();
  const int32_t lockedCount = team.GetNumberOfCharacters() - team.GetUnlockedCharactersCount();
  const bool areAllLocked = lockedCount == selection->GetMaxCharactersPerTeam();
  const bool isForSaving = selection->CurrentTeamSelectionKind() == ETeamSelectionKind::CreateTeam;
  const bool isAnyUncollectable = std::ranges::any_of(
      team.GetCharactersAttributeData(),
      [](const Team::Character& character) { return character && character->GameItem->IsUncollectable(); });
  SelectionTeamTotalPower = team.GetTotalPower();
  HasLockedToon = lockedCount > 0;
  HideClearAllButton = areAllLocked || (isForSaving && tabs->IsPreviewContext());
  EnableClearAllButton = team.GetNumberOfCharacters() > 0;
  HideTeamsButton = areAllLocked || isForSaving || !tabs->IsTeamTabsAvailable();
  HideSaveButton = isForSaving || isAnyUncollectable || (HideTeamsButton && !areAllLocked);
  EnableSaveButton = !HideSaveButton && tabs->CanSaveTeam(team);
  if (EnableSaveButton) team.ClearTeamInfo();  // it differs from all saved teams, so it must not keep the name of one
}

// ---- Buttons

void TeamSelectionStageViewModel::OnClearAllButtonPressed() { The<TeamSelectionFacade>()->RemoveAllCharacters(true); }
void TeamSelectionStageViewModel::OnTeamSelectButtonPressed() { The<TeamSelectionFacade>()->OpenSavedTeamsPopup(); }

void TeamSelectionStageViewModel::OnSaveButtonPressed() {
  EnableSaveButton = false;
  const auto showSaved = [this] {
    StartRoutine(ShowSaved());
    UpdateSelection();
  };
  The<TeamTabsFacade>()->CreateAndSaveTeam(Engine::Bind(this, showSaved), Engine::Bind<&Self::UpdateSelection>(this));
}

}  // namespace Quib
