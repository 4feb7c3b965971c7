#pragma once

#include "source/Common/Bindings/Lists/RecyclerContext.h"
#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/Teams/TeamTabsFacade.h"

namespace Quib {

// The popup in which the player reorders and deletes teams. The new order is sent to the server when the popup closes.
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
