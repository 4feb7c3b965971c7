#pragma once

#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

class IUINavigationStrategy;

// A screen that decides where the elements below it lead when they are tapped, and what the way back needs.
class NavigationConfigurerViewModel : public ViewModel {
 public:
  void OnShow() override;
  virtual IUINavigationStrategy& GetNavigationStrategy();
  virtual void ConfigurePreviousUIState() {}
  virtual Engine::Any GetContext() { return {}; }  // of this screen, for the way back
  DESCRIBED(NavigationConfigurerViewModel)
};

}  // namespace Quib
