#pragma once

#include "source/Common/FSM/FSMViewModel.h"

namespace Quib {

// A button whose look and action are states. Derived classes build theirs around these two.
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
