#pragma once

#include "source/Features/Crates/Popups/CratePopupBaseViewModel.h"

namespace Quib {

// The popup of the player's banks. On top: the crate that was delivered last, or the time until the next one.
class BankManagerPopupViewModel : public CratePopupBaseViewModel {
 public:
  PropertyBinding<bool> HasDeliveryCrate;
  PropertyBinding<bool> CrateSlotAvailable;  // a tutorial shows what to do with it
  PropertyBinding<bool> InstantOpenButtonInteract;
  PropertyBinding<std::vector<std::string>> TextNotificationBattleLog;

  void OnShow() override;
  void HandleFrame() override;

  void OnOpenButtonClick() { ConfirmGems(); }
  void Close() override;

 protected:
  void SetFields(bool justReceived) override;
  void GenerateBanksList() override { CratePopupBaseViewModel::GenerateBanksList(WaitingCrate()); }
  void HandleLeaving(const UICrateAssignedMessage& message) override;
  void HandleRefusal() override;

 private:
  void ShowNextDelivery();
  void ShowLogBadge();

  DESCRIBED(BankManagerPopupViewModel)
};

}  // namespace Quib
