#pragma once

#include "source/Features/BattleModes/End/BattlePopupViewModel.h"

namespace Quib {

// The menu of a battle: the sound settings, and the button to surrender.
class VadovSettingsViewModel : public BattlePopupViewModel {
 public:
  PropertyBinding<bool> IsMusicEnabled, IsSfxEnabled;

  void OnShow() override;
  void OnMusicButtonPressed();
  void OnSfxButtonPressed();
  void OnContinueButtonPressed() { Close(); }
  void OnSurrenderButtonPressed();

 private:
  void ShowSwitches();
  DESCRIBED(VadovSettingsViewModel)
};

}  // namespace Quib
