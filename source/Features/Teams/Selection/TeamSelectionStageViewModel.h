#pragma once

#include "source/Common/ViewModels/InitializableViewModel.h"
#include "source/Features/Teams/Selection/TeamSavedNotice.h"

namespace Quib {

class Team;

// The bar below the slots of a team: the team's power, and the buttons to empty it, to load a saved one and to save it.
class TeamSelectionStageViewModel : public InitializableViewModel, public TeamSavedNotice {
 public:
  PropertyBinding<std::string> PowerTitle;  // a key
  PropertyBinding<int32_t> SelectionTeamTotalPower;
  PropertyBinding<bool> HasLockedToon;  // the player doesn't have all characters of the team
  PropertyBinding<bool> EnableClearAllButton, EnableSaveButton;
  PropertyBinding<bool> HideClearAllButton, HideTeamsButton, HideSaveButton;

  void OnShow() override;
  void OnHide() override;
  void OnClearAllButtonPressed();
  void OnTeamSelectButtonPressed();
  void OnSaveButtonPressed();

 private:
  void UpdateSelection();
  // The player may open the screen before the server has sent the saved teams.
  void HandleTeams(const std::vector<std::shared_ptr<Team>>&) { UpdateSelection(); }
  DESCRIBED(TeamSelectionStageViewModel)
};

}  // namespace Quib
