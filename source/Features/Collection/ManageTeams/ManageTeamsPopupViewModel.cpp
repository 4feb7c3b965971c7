#include "source/Features/Collection/ManageTeams/ManageTeamsPopupViewModel.h"

#include "framework/UI/UIManager.h"
#include "source/Features/Teams/TeamSelectionFacade.h"
#include "source/Game/Screens/UILayerConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(ManageTeamsPopupViewModel, ViewModel, TeamsList, NewTeamEnabled, OnCreateTeamClicked, OnCloseButton);

void ManageTeamsPopupViewModel::OnShow() {
  ViewModel::OnShow();
  const auto teams = The<TeamTabsFacade>();
  teams->OnPlayerTeamsUpdated.Remove(Engine::Bind<&ManageTeamsPopupViewModel::OnPlayerTeamsUpdated>(this));
  teams->OnPlayerTeamsUpdated.Add(Engine::Bind<&ManageTeamsPopupViewModel::OnPlayerTeamsUpdated>(this));
  OnPlayerTeamsUpdated({});
}

void ManageTeamsPopupViewModel::OnHide() {
  The<TeamTabsFacade>()->OnPlayerTeamsUpdated.Remove(
      Engine::Bind<&ManageTeamsPopupViewModel::OnPlayerTeamsUpdated>(this));
  TeamsList = RecyclerContext();
  ViewModel::OnHide();
}

void ManageTeamsPopupViewModel::OnPlayerTeamsUpdated(const TeamTabsFacade::Teams&) {
  const auto teams = The<TeamTabsFacade>();
  TeamsList = RecyclerContext{.Elements = teams->GetTeamManageContexts(EManageContext::Management, true),
                              .Behavior = ERecyclerListBehavior::KeepPositionOnUpdate};
  NewTeamEnabled = teams->HasTeamSlotsAvailable();
}

void ManageTeamsPopupViewModel::OnCreateTeamClicked() {
  The<TeamSelectionFacade>()->OpenCreateTeamSelectionScreen(nullptr);
  OnCloseButton();
}

void ManageTeamsPopupViewModel::OnCloseButton() {
  The<TeamTabsFacade>()->SaveTeams();
  Morvent::UIManager::Instance().DisableLayer(UILayerConstants::COLLECTION_TEAMS_MANAGE);
}

}  // namespace Quib
