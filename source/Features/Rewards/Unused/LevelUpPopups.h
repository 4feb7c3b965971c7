#pragma once

#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

class LevelUpCongratsViewModel : public ViewModel {
 public:
  PropertyBinding<std::string> LevelUpText;
  void OnShow() override;
  DESCRIBED(LevelUpCongratsViewModel)
};

}  // namespace Quib
