#include "source/Game/Screens/ReturnableTabControllerViewModel.h"

#include "framework/UI/UIManager.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UINavigationStrategy.h"

namespace Quib {

DESCRIBE(ReturnableTabControllerViewModel, TabControllerViewModel);

using Morvent::UIManager;

void ReturnableTabControllerViewModel::OnShow() {
  TabControllerViewModel::OnShow();
  RememberUiStateFromPreviousLayer();
}

IUINavigationStrategy& ReturnableTabControllerViewModel::GetNavigationStrategy() {
  return UINavigationStrategyFactory::Instance().ReturnablePopupNavigationStrategy;
}

// If the popup is shown again while the visited screen is still there, the screen on which it was opened comes back
// first.
void ReturnableTabControllerViewModel::ConfigurePreviousUIState() {
  if (_previousUiState.empty() || !UIManagerUtils::IsAtUIState(_backtrackUiState())) return;
  UIManager::Instance().ChangeState(_previousUiState);
}

void ReturnableTabControllerViewModel::RememberUiStateFromPreviousLayer() {
  for (const std::string& state : UIManager::Instance().CurrentStates()) {
    if (state == _infoPopupUiState()) return;
    _previousUiState = state;
  }
}

}  // namespace Quib
