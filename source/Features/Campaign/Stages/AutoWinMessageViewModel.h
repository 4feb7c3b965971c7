#pragma once

#include "source/Common/ViewModels/ViewModel.h"
#include "source/Game/Dialogs/ClosePopup.h"

namespace Quib {

// Tells the player that a stage can be won without a battle only with all its stars.
class AutoWinMessageViewModel : public ViewModel {
 public:
  void ClosePopup() { Quib::ClosePopup(*this); }
  DESCRIBED(AutoWinMessageViewModel)
};

}  // namespace Quib
