#pragma once

#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

// What lies behind a popup: a click beside the popup closes it.
class CloseOnClickBackgroundViewModel : public ViewModel {
 public:
  void OnClickBackground();

 private:
  int32_t _layerToDisable = 1;
  DESCRIBED(CloseOnClickBackgroundViewModel)
};

}  // namespace Quib
