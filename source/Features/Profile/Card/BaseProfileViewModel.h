#pragma once

#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

// Base of the screens that show a player as others see them.
class BaseProfileViewModel : public ViewModel {
 public:
  PropertyBinding<bool> EnableTutorialBehaviour;  // a step of the tutorial is being played

  void OnShow() override;
  DESCRIBED(BaseProfileViewModel)
};

}  // namespace Quib
