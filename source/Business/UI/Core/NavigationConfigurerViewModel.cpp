#include "source/Business/UI/Core/NavigationConfigurerViewModel.h"

namespace Quib {

DESCRIBE(NavigationConfigurerViewModel, ViewModel);

void NavigationConfigurerViewModel::OnShow() {
  ViewModel::OnShow();
  ConfigurePreviousUIState();
}

IUINavigationStrategy& NavigationConfigurerViewModel::GetNavigationStrategy() {
  Engine::NotBuilt("UINavigationStrategyFactory::DefaultNavigationStrategy");
}

}  // namespace Quib
