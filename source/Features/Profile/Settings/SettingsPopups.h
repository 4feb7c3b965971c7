#pragma once

#include "source/Common/ViewModels/InitializableViewModel.h"

namespace Quib {

// Asks whether the publisher may share what it knows of the player with others.
class DataSharingConsentViewModel : public ViewModel {
 public:
  PropertyBinding<bool> ConsentGranted;

  void OnShow() override;
  void OnOptInButtonClicked() { SetConsent(true); }
  void OnOptOutButtonClicked() { SetConsent(false); }
  void OnCloseButtonPressed();

 private:
  void SetConsent(bool isGranted);
  DESCRIBED(DataSharingConsentViewModel)
};

// The publisher deletes accounts by a form in the browser.
class DeleteAccountPopupViewModel : public InitializableViewModel {
 public:
  void OnConfirmDeleteAccountButtonClick();
  void OnCancelButtonClick() { ClosePopup(); }
  void ClosePopup();
  DESCRIBED(DeleteAccountPopupViewModel)
};

}  // namespace Quib
