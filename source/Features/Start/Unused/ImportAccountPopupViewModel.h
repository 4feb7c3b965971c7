#pragma once

#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

enum class EAccountState : int32_t;

// Shown while an account of an earlier test version is taken over. It closes once the player is logged in.
class ImportAccountPopupViewModel : public ViewModel {
 public:
  PropertyBinding<int32_t> ImportScreenStatus;  // 0: the player can choose; 1: the account is being taken over
  PropertyBinding<std::string> PopupTitle;      // a key of a text

  void OnShow() override;
  void SetupPopup(EAccountState accountState);
  void ClosePopup();
  DESCRIBED(ImportAccountPopupViewModel)
};

}  // namespace Quib
