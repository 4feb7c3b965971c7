#pragma once

#include "source/Common/Bindings/Lists/RecyclerContext.h"
#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/Teams/TeamTabsFacade.h"

namespace Quib {

// The popup in which the player puts his teams in order, and deletes them. The server hears of their order at its end.
class ManageTeamsPopupViewModel : public ViewModel {
 public:
  PropertyBinding<RecyclerContext> TeamsList;
  PropertyBinding<bool> NewTeamEnabled;

  void OnShow() override;
  void OnHide() override;
  void OnCreateTeamClicked();
  void OnCloseButton();

 private:
  void OnPlayerTeamsUpdated(const TeamTabsFacade::Teams& teams);
  DESCRIBED(ManageTeamsPopupViewModel)
};

}  // namespace Quib
