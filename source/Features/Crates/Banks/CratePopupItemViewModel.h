#pragma once

#include "source/Features/Crates/Banks/BankViewModel.h"

namespace Quib {

class CharacterDataInfo;
class GICrate;
struct UICrateAssignedMessage;

// What a popup with a crate gives to the card of each bank.
struct BankCardData {
  std::shared_ptr<BankDataInfo> BankData;
  std::shared_ptr<GICrate> CrateItem;                                 // that looks for a place; none: no crate does
  Engine::Callback<bool()> CallCrate;                                 // the crate leaves for this bank
  Engine::Callback<bool(const std::shared_ptr<GICrate>&)> OpenCrate;  // shows how one of this bank opens
  bool PlayerHasCrateDefendersRequired = true;                        // whom the crate's rules want
};

// The card of a bank in a popup with a crate, which may go there.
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

// The card of a bank on a screen without crates: they open in a popup of their own, above home.
class BankPopupViewModel : public BankViewModel {
 public:
  void OnInfoButtonClick() override { ShowInfo(); }
  bool OpenCrate() override { return OpenAtHome(false); }
  bool OpenInstantCrate() override { return OpenAtHome(true); }

 private:
  bool OpenAtHome(bool instantOpen);
  DESCRIBED(BankPopupViewModel)
};

// One of those who defend a bank, by his id in the catalogue.
class BankPopupItemViewModel : public ViewModel {
 public:
  PropertyBinding<int32_t> QualityIndex, Level, Rarity;  // the first counts from 0

  void SetData(const Engine::Any& data) override;
  void OnShow() override;

 private:
  std::shared_ptr<CharacterDataInfo> _character;
  DESCRIBED(BankPopupItemViewModel)
};

}  // namespace Quib
