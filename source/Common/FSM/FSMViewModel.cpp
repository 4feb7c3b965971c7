/*
 * Creates the states at the first SetData or OnShow, whichever comes first, and chooses the state
 * anew at each of these calls.
 */
#include "source/Common/FSM/FSMViewModel.h"

namespace Quib {

DESCRIBE(FSMViewModel, ViewModel);

void FSMViewModel::OnShow() {
  CheckStateInitialization();
  UpdateState();
  ViewModel::OnShow();
}

void FSMViewModel::SetData(const Engine::Any& data) {
  CheckStateInitialization();
  UpdateState();
  ViewModel::SetData(data);
}

void FSMViewModel::CheckStateInitialization() {
  // The flag is set before the call, so a nested call can't create the states twice.
  if (!std::exchange(_isInitialized, true)) InitializeStates();
}

}  // namespace Quib
