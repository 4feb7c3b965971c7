#pragma once

#include "source/Common/ViewModels/InitializableViewModel.h"
#include "source/Features/Teams/Selection/TeamSavedNotice.h"

namespace Quib {

// What stands below the places of a team: how strong it is, and the buttons to empty it, to take a saved one and to save
// it.
class TeamSelectionStageViewModel : public InitializableViewModel, public TeamSavedNotice {
 public:
  PropertyBinding<std::string> PowerTitle;  // a key
  PropertyBinding<int32_t> SelectionTeamTotalPower;
  PropertyBinding<bool> HasLockedToon;  // somebody in the team isn't the player's
  PropertyBinding<bool> EnableClearAllButton, EnableSaveButton;
  PropertyBinding<bool> HideClearAllButton, HideTeamsButton, HideSaveButton;

  void OnShow() override;
  void OnHide() override;
  void OnClearAllButtonPressed();
  void OnTeamSelectButtonPressed();
  void OnSaveButtonPressed();

 private:
  void UpdateSelection();
  DESCRIBED(TeamSelectionStageViewModel)
};

}  // namespace Quib
