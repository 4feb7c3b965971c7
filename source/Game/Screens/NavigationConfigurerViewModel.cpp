#include "source/Game/Screens/NavigationConfigurerViewModel.h"

#include "source/Game/Screens/UINavigationStrategy.h"

namespace Quib {

DESCRIBE(NavigationConfigurerViewModel, ViewModel);

void NavigationConfigurerViewModel::OnShow() {
  ViewModel::OnShow();
  ConfigurePreviousUIState();
}

IUINavigationStrategy& NavigationConfigurerViewModel::GetNavigationStrategy() {
  return UINavigationStrategyFactory::Instance().DefaultNavigationStrategy;
}

}  // namespace Quib
