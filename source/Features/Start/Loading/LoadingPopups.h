#pragma once

#include "source/Common/ViewModels/ViewModel.h"
#include "source/Features/Start/LoadingErrorViewModelContext.h"

namespace Quib {

// The popups that say why the game can't go on.

class LoadingErrorViewModel : public ViewModel {  // loading has failed
 public:
  PropertyBinding<std::string> ErrorTitle, ErrorMsgDetails;

  void SetData(const Engine::Any& data) override;
  void OnClick();

 private:
  void GoToHome() const;

  LoadingErrorViewModelContext _context{
      .ErrorTitleLocKey = "", .ErrorMessageLocKey = "", .CloseOperation = ECloseOperation::ResetGame};
  DESCRIBED(LoadingErrorViewModel)
};

class LoadingConnectionLostViewModel : public ViewModel {
 public:
  PropertyBinding<bool> OkButtonInteractive;

  void HandleEnable() override { OkButtonInteractive = true; }
  void Confirm();  // can be tapped only once: the game restarts
  DESCRIBED(LoadingConnectionLostViewModel)
};

class NoInternetPopupViewModel : public ViewModel {
 public:
  int32_t PopupLayer = 7;

  void Confirm() { TryClosingPopup(); }
  void TryClosingPopup();  // stays as long as there is no network
  DESCRIBED(NoInternetPopupViewModel)
};
using ConnectionStatusPopupViewModel = NoInternetPopupViewModel;

class ForceUpdatePopupViewModel : public ViewModel {  // the server wants a newer client
 public:
  PropertyBinding<std::string> HeaderText, MsgText, OkButton;

  void OnShow() override;
  void OnOkButtonClick();
  DESCRIBED(ForceUpdatePopupViewModel)
};

class BannedErrorViewModel : public ViewModel {
 public:
  PropertyBinding<std::string> DeviceIdBinding;

  void OnShow() override;
  void OnShowHelpPressed();
  DESCRIBED(BannedErrorViewModel)
};

}  // namespace Quib
