#pragma once

#include "source/Game/Screens/Tabs.h"

namespace Quib {

// A popup with tabs that shows characters. A tap leads to the character's own screen, and from there the way back leads
// to the popup.
class ReturnableTabControllerViewModel : public TabControllerViewModel {
 public:
  void OnShow() override;
  IUINavigationStrategy& GetNavigationStrategy() override;
  void ConfigurePreviousUIState() override;

 protected:
  virtual std::string _infoPopupUiState() const = 0;  // the popup's own
  virtual std::string _backtrackUiState() const = 0;  // of the screen that the player may visit from here

 private:
  void RememberUiStateFromPreviousLayer();

  std::string _previousUiState;  // of the screen below
  DESCRIBED(ReturnableTabControllerViewModel)
};

}  // namespace Quib
