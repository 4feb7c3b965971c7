#pragma once

#include "source/Common/ViewModels/ViewModel.h"
#include "source/Game/Dialogs/ClosePopup.h"

namespace Quib {

// Tells who wants to win a stage without a battle that this takes all its stars.
class AutoWinMessageViewModel : public ViewModel {
 public:
  void ClosePopup() { Quib::ClosePopup(*this); }
  DESCRIBED(AutoWinMessageViewModel)
};

}  // namespace Quib
