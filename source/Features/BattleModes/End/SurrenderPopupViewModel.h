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
  const std::string& DescriptionKey() const;

  std::string _defaultSurrenderDescripton, _arenaSurrenderDescription;
  std::string _enduranceTowerDescription = "surrender_are_you_sure_popup_endurance_tower_description";
  DESCRIBED(SurrenderPopupViewModel)
};

}  // namespace Quib
