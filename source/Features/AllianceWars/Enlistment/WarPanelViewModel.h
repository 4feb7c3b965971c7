#pragma once

#include "source/Common/ViewModels/InitializableViewModel.h"

namespace Quib {

// Base of the panels about the alliance before a war. While it shows, it follows changes of the war and the alliance.
class WarPanelViewModel : public InitializableViewModel {
 public:
  void OnShow() override;
  void OnHide() override;
  virtual void UpdateView() {}
  DESCRIBED(WarPanelViewModel)
};

}  // namespace Quib
