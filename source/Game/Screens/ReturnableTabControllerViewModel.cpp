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

// The popup may be shown again while the visited screen is still there: it belongs over the one that it was opened on.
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
