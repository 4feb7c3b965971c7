#include "source/Business/UI/Core/NavigationConfigurerViewModel.h"

#include "source/Business/UI/Navigation/UINavigationStrategy.h"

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
