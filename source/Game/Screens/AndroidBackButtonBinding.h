#pragma once

#include <vector>

#include "source/Common/Bindings/CommandBinding.h"

namespace Quib {

// A back or close button that also answers the device's back key: by its command, or without one as if it were tapped.
// Of all that are enabled the last one answers, while a popup is open the last close button.
class AndroidBackButtonBinding : public CommandBinding {
 public:
  void HandleEnable() override;
  void HandleDisable() override;
  void HandleFrame() override;

  void RegisterBackButton();
  void UnregisterBackButton();
  bool ValidateBackButtonOnTop(bool hasPopup) const;

 private:
  void Answer();

  bool _isCloseButton = false;          // answers also while a popup lies above the screen
  bool _doNotSkip = false;              // never answers by itself, even if developers let popups close themselves
  bool _ignoreBackButtonStack = false;  // answers only where no other one could
  static std::vector<AndroidBackButtonBinding*> _backButtonsStack;  // the last button is on top
  DESCRIBED(AndroidBackButtonBinding)
};

}  // namespace Quib
