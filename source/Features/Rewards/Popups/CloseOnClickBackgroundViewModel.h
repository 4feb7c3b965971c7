#pragma once

#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

// The background behind a popup: a tap on it closes the popup.
class CloseOnClickBackgroundViewModel : public ViewModel {
 public:
  void OnClickBackground();

 private:
  int32_t _layerToDisable = 1;
  DESCRIBED(CloseOnClickBackgroundViewModel)
};

}  // namespace Quib
