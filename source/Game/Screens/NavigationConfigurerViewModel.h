#pragma once

#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

class IUINavigationStrategy;

// A screen that decides where taps on its elements lead, and what the back button needs to return to it.
class NavigationConfigurerViewModel : public ViewModel {
 public:
  void OnShow() override;
  virtual IUINavigationStrategy& GetNavigationStrategy();
  virtual void ConfigurePreviousUIState() {}
  virtual Engine::Any GetContext() { return {}; }  // of this screen, for the way back
  DESCRIBED(NavigationConfigurerViewModel)
};

}  // namespace Quib
