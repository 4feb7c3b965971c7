/*
 * Lets the wrapped states handle the click first, and only then asks the UI manager to change the
 * UI state.
 */
#include "source/Common/FSM/ButtonStates.h"

#include "framework/UI/UIManager.h"

namespace Quib {

void ChangeUIStateButtonStateDecorator::Click() {
  ButtonStateDecorator::Click();
  Morvent::UIManager::Instance().ChangeState(_uiState);
}

}  // namespace Quib
