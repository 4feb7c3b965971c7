/*
 * Ties a button's visibility to its state and passes clicks to the current state. A state that
 * isn't an IButtonState, such as a bare BindingStateDecorator, ignores clicks.
 */
#include "source/Common/FSM/FSMButtonViewModel.h"

#include "source/Common/FSM/BindingStateDecorator.h"
#include "source/Common/FSM/ButtonStates.h"

namespace Quib {

DESCRIBE(FSMButtonViewModel, FSMViewModel, IsButtonVisible, Click);

void FSMButtonViewModel::InitializeStates() {
  FSMViewModel::InitializeStates();
  // Wraps what the member already holds; if that is null, only the visibility effect remains.
  _visibleState = std::make_shared<BindingStateDecorator<bool>>(IsButtonVisible, true, false, _visibleState);
  _invisibleState = std::make_shared<BindingStateDecorator<bool>>(IsButtonVisible, false, true, _invisibleState);
}

void FSMButtonViewModel::Click() {
  if (auto state = std::dynamic_pointer_cast<IButtonState>(_fsm.CurrentState)) state->Click();
}

}  // namespace Quib
