#pragma once

#include "framework/UI/ChangeStateComponent.h"

namespace Quib {

// A button or toggle that enters a UI state, unless taps don't count at the moment.
class QuibChangeStateComponent : public Morvent::ChangeStateComponent {
 public:
  void Execute() override;

 private:
  bool _callExecuteAtEndOfFrame = true;  // after all other reactions to the tap
  DESCRIBED(QuibChangeStateComponent)
};

}  // namespace Quib
