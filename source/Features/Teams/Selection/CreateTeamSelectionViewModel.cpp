#include "source/Features/Teams/Selection/CreateTeamSelectionViewModel.h"

#include "framework/UI/UIManager.h"
#include "source/Common/Assets/CharacterTagAssetBundleHelper.h"
#include "source/Common/Localization/Localized.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Features/Collection/CollectionStates.h"
#include "source/Features/Home/ZanrickBackgroundHelper.h"
#include "source/Features/Teams/LiveOpsTeam.h"
#include "source/Features/Teams/TeamSelectionContext.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "source/Features/Teams/TeamTabsFacade.h"
#include "source/Features/Teams/TeamTazoCharacterContext.h"
#include "source/Features/Teams/TeamsStates.h"
#include "source/Game/Screens/BackButtonFacade.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Morvent::UIManager;
using Self = CreateTeamSelectionViewModel;
using enum ECreateTeamSelectionContextType;

DESCRIBE(CreateTeamSelectionViewModel, TeamSelectionViewModel, IsCreateContext, IsEditContext, IsPreviewContext,
         CanSave, CanEdit, TeamIcon, IsTagIcon, TeamDescription, CertifiedLabel, TeamRibbonColor, IsCertifiedTeam,
         HasReserveToons, ReserveToons, IsTeamSaved, TeamSavedAlpha, OnEditButtonPressed, OnDeleteButtonPressed,
         _certificatePlace);

static const std::shared_ptr<Team>& CurrentTeam() { return The<TeamTabsFacade>()->GetPlayerTeam(); }

void CreateTeamSelectionViewModel::SetScreenData(const Engine::Any& data) {
  TeamSelectionViewModel::SetScreenData(data);
  if (auto editor = std::dynamic_pointer_cast<CreateTeamSelectionContext>(_context)) _editor = std::move(editor);
}

void CreateTeamSelectionViewModel::OnScreenShow() {
  TeamSelectionViewModel::OnScreenShow();
  The<TeamSelectionFacade>()->OnTeamCharacterChanged.Add(Engine::Bind<&Self::UpdateTeam>(this));
  The<TeamTabsFacade>()->OnPlayerTeamsUpdated.Add(Engine::Bind<&Self::HandleTeams>(this));
  SetupContext();
}
void CreateTeamSelectionViewModel::OnScreenHide() {
  TeamSelectionViewModel::OnScreenHide();
  The<TeamSelectionFacade>()->OnTeamCharacterChanged.Remove(Engine::Bind<&Self::UpdateTeam>(this));
  The<TeamTabsFacade>()->OnPlayerTeamsUpdated.Remove(Engine::Bind<&Self::HandleTeams>(this));
  _certificate.Clear();
  TeamSavedAlpha = 0.f;
}

// ---- Content

void CreateTeamSelectionViewModel::SetupContext() {
  if (!_editor) return;
  IsCreateContext = _editor->ContextType == Create;
  IsEditContext = _editor->ContextType == Edit;
  IsPreviewContext = _editor->ContextType == Preview;
  UpdateTeam();
  if (IsPreviewContext) return ShowReadyMade(*_editor->LiveOpsTeam);
  Title = CurrentTeam()->Name;
  if (IsEditContext) UpdateBadge();
  ZanrickBackgroundHelper::SetDefaultBackground();
}
void CreateTeamSelectionViewModel::UpdateBadge() {
  IsTagIcon = !CharacterTagAssetBundleHelper::GetAtlasPath(CurrentTeam()->Badge).empty();
  TeamIcon = CurrentTeam()->Badge;
}
void CreateTeamSelectionViewModel::UpdateTeam() {
  const Team& team = *CurrentTeam();
  const auto tabs = The<TeamTabsFacade>();
  CanEdit = IsEditContext && team.GetNumberOfCharacters() > 0;
  CanSave = team.IsDirty() && (IsEditContext ? tabs->CanSaveEditedTeam(team) : tabs->CanSaveTeam(team));
}
void CreateTeamSelectionViewModel::HandleTeams(const std::vector<std::shared_ptr<Team>>&) {
  if (IsPreviewContext) return;
  Title = CurrentTeam()->Name;
  UpdateTeam();
  UpdateBadge();
}

void CreateTeamSelectionViewModel::ShowReadyMade(const LiveOpsTeam& team) {
  Title = Localized(team.Name);
  TeamRibbonColor = team.RibbonColor;
  TeamDescription = Localized(team.Description);
  ZanrickBackgroundHelper::ChangeBackgroundColor(team.BackgroundColor);
  IsCertifiedTeam = false;
  _certificate.Show(team.Badge, _certificatePlace, Engine::Bind(this, [this, label = team.BadgeText] {
                      CertifiedLabel = Localized(label);
                      IsCertifiedTeam = true;
                    }));
  ShowReserve(team);
}
void CreateTeamSelectionViewModel::ShowReserve(const LiveOpsTeam& team) {
  HasReserveToons = team.CharacterIds.size() > Team::Slots;
  std::vector<std::shared_ptr<TeamTazoCharacterContext>> reserve;
  if (HasReserveToons) {
    const Team::Ids ids(team.CharacterIds.begin() + Team::Slots, team.CharacterIds.end());
    for (const auto& character : The<CharacterFacade>()->GetCharactersArrayByGameItemId(ids)) {
      auto disc = std::make_shared<LiveOpsTeamTazoCharacterContext>(character);
      disc->IsComingSoon = ids[reserve.size()].empty();
      reserve.push_back(std::move(disc));
    }
  }
  ReserveToons = RecyclerContext{.Elements = std::move(reserve)};
}

// ---- Buttons

void CreateTeamSelectionViewModel::Finish(bool) {
  if (!CanSave && !IsEditContext) return;
  CanSave = false;
  const auto tabs = The<TeamTabsFacade>();
  const Engine::Callback<void()> saved = Engine::Bind<&Self::HandleSaved>(this),
                                 failed = Engine::Bind<&Self::UpdateTeam>(this);
  if (!IsEditContext) {
    tabs->CreateAndSaveTeam(saved, failed);
  } else if (CurrentTeam()->IsDirty() && tabs->CanSaveEditedTeam(*CurrentTeam())) {
    tabs->EditAndSaveTeam(saved, failed);
  } else {
    HandleSaved();
  }
}
// Leads on to the name and badge of a new team, or back to the list of teams, unless the player has already left the
// screen.
void CreateTeamSelectionViewModel::HandleSaved() {
  const bool isHere = UIManagerUtils::IsAtUIState(TeamsStates::TEAM_EDITOR);
  if (IsEditContext) {
    if (!isHere) return;
    The<BackButtonFacade>()->RemoveLastStateEntry();
    return UIManager::Instance().ChangeState(CollectionStates::COLLECTION_TEAMS);
  }
  _editor->PlayerTeam = CurrentTeam();
  The<TeamTabsFacade>()->SetContextType(Edit);
  SetupContext();
  if (!isHere) return;
  StartRoutine(ShowSaved());
  OnEditButtonPressed();
}

void CreateTeamSelectionViewModel::OnEditButtonPressed() {
  UIManager::Instance().ChangeState(CollectionStates::TEAM_EDITOR_CUSTOMIZE_POPUP);
}
void CreateTeamSelectionViewModel::OnDeleteButtonPressed() {
  const auto restart = [this] {
    _editor->PlayerTeam = nullptr;
    The<TeamTabsFacade>()->SetContextType(Create);
    SetupContext();
  };
  The<TeamTabsFacade>()->OpenDeleteTeamsDialog(CurrentTeam()->Id, Engine::Bind(this, restart), {});
}

}  // namespace Quib
