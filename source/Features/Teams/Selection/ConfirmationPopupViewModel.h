#pragma once

#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

// Asks a player who has left slots of the team empty whether that is intended.
class ConfirmationPopupViewModel : public ViewModel {
 public:
  PropertyBinding<std::string> Title, Message, BtnConfirmText, BtnCancelText;
  void OnShow() override;
  void ConfirmAction();
  void ClosePopup();
  DESCRIBED(ConfirmationPopupViewModel)
};

}  // namespace Quib
