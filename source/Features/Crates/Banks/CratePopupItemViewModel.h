#pragma once

#include "source/Features/Crates/Banks/BankViewModel.h"

namespace Quib {

class GICrate;
struct UICrateAssignedMessage;

// The data that a popup with a crate passes to the card of each bank.
struct BankCardData {
  std::shared_ptr<BankDataInfo> BankData;
  std::shared_ptr<GICrate> CrateItem;  // the crate that needs a place; none: there is none
  Engine::Callback<bool()> CallCrate;  // assigns the crate to this bank
  Engine::Callback<bool(const std::shared_ptr<GICrate>&)> OpenCrate;  // shows how a crate of this bank opens
  bool PlayerHasCrateDefendersRequired = true;  // the player has the defenders that the crate demands
};

// The card of a bank in a popup with a crate, which can be assigned to the bank.
class CratePopupItemViewModel : public BankViewModel {
 public:
  void Initialize() override;
  void SetData(const Engine::Any& data) override;  // a BankCardData, or what every card of a bank takes
  void OnShow() override;

  void OnInfoButtonClick() override { ShowInfo(); }
  bool OpenCrate() override { return OpenHere(false); }
  bool OpenInstantCrate() override { return OpenHere(true); }
  void AssignCrate() override;

 private:
  bool OpenHere(bool instantOpen);
  void HandleLeaving(const UICrateAssignedMessage& message);

  std::shared_ptr<BankCardData> _popupData;
  DESCRIBED(CratePopupItemViewModel)
};

}  // namespace Quib
