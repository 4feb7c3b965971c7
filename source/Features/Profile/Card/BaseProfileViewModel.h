#pragma once

#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

// Base of what shows the player as others see him.
class BaseProfileViewModel : public ViewModel {
 public:
  PropertyBinding<bool> EnableTutorialBehaviour;  // a step of the tutorial is being played

  void OnShow() override;
  DESCRIBED(BaseProfileViewModel)
};

}  // namespace Quib
