#pragma once

#include "source/Common/Bindings/Lists/RecyclerContext.h"
#include "source/Common/ViewModels/InitializableViewModel.h"

namespace Quib {

// All towers that are open.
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
