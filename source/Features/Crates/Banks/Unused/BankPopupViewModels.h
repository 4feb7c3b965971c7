#pragma once

#include "source/Features/Crates/Banks/BankViewModel.h"

namespace Quib {

class CharacterDataInfo;

// The card of a bank on a screen that can't show an opening crate: it opens in a popup of its own above the home
// screen.
class BankPopupViewModel : public BankViewModel {
 public:
  void OnInfoButtonClick() override { ShowInfo(); }
  bool OpenCrate() override { return OpenAtHome(false); }
  bool OpenInstantCrate() override { return OpenAtHome(true); }

 private:
  bool OpenAtHome(bool instantOpen);
  DESCRIBED(BankPopupViewModel)
};

// A defender of a bank, by the character's id in the catalogue.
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
