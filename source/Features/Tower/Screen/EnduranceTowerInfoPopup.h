#pragma once

#include "source/Common/ViewModels/InitializableViewModel.h"
#include "source/Game/Services/ServerCountdown.h"

namespace Quib {

// Explains the rules of the towers, and how long the current one stays open.
class EnduranceTowerInfoPopup : public InitializableViewModel {
 public:
  PropertyBinding<std::string> Timer;
  PropertyBinding<bool> HasTimer;

  void OnShow() override;
  void OnHide() override;
  void OnBackgroundClick();

 private:
  void ShowTimer();

  ServerCountdown _clock{Timer, Engine::Bind<&EnduranceTowerInfoPopup::ShowTimer>(this)};
  DESCRIBED(EnduranceTowerInfoPopup)
};

}  // namespace Quib
