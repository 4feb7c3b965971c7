#pragma once

#include "source/Features/BattleModes/End/BattlePopupViewModel.h"

namespace Quib {

// Asks whether the player really wants to surrender, and says what that costs in this mode.
class SurrenderPopupViewModel : public BattlePopupViewModel {
 public:
  PropertyBinding<std::string> Description;

  void OnShow() override;
  void OnSurrenderButtonClick();
  void OnCloseButtonClick() { Close(); }

 private:
  std::string _defaultSurrenderDescripton;  // a key
  DESCRIBED(SurrenderPopupViewModel)
};

}  // namespace Quib
