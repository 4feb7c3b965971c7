#pragma once

#include "source/Common/Bindings/Lists/RecyclerContext.h"
#include "source/Common/ViewModels/InitializableViewModel.h"

namespace Quib {

// The list of all open towers.
class EnduranceTowerHubViewModel : public InitializableViewModel {
 public:
  PropertyBinding<RecyclerContext> Events;
  PropertyBinding<bool> IsEmpty;

  void OnShow() override;
  void OnHide() override;

 private:
  void ShowTowers();
  DESCRIBED(EnduranceTowerHubViewModel)
};

}  // namespace Quib
