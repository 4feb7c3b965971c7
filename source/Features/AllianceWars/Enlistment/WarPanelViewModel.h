#pragma once

#include "source/Common/ViewModels/InitializableViewModel.h"

namespace Quib {

// Base of what tells before a war how the alliance stands. As long as it shows, it follows the war and the alliance.
class WarPanelViewModel : public InitializableViewModel {
 public:
  void OnShow() override;
  void OnHide() override;
  virtual void UpdateView() {}
  DESCRIBED(WarPanelViewModel)
};

}  // namespace Quib
