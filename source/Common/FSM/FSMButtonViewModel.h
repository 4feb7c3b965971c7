#pragma once

#include "source/Common/FSM/FSMViewModel.h"

namespace Quib {

// A button whose look and action depend on its state. Derived classes extend the two states below.
class FSMButtonViewModel : public FSMViewModel {
 public:
  PropertyBinding<bool> IsButtonVisible;

  void InitializeStates() override;
  void Click();

 protected:
  std::shared_ptr<IState> _visibleState, _invisibleState;
  DESCRIBED(FSMButtonViewModel)
};

}  // namespace Quib
