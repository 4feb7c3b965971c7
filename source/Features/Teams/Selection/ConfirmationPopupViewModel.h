#pragma once

#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

// Asks a player who leaves room in his team whether he wants it so.
class ConfirmationPopupViewModel : public ViewModel {
 public:
  PropertyBinding<std::string> Title, Message, BtnConfirmText, BtnCancelText;
  void OnShow() override;
  void ConfirmAction();
  void ClosePopup();
  DESCRIBED(ConfirmationPopupViewModel)
};

}  // namespace Quib
