#pragma once

#include <vector>

#include "source/Common/Bindings/CommandBinding.h"

namespace Quib {

// A back or close button that also reacts to the device's back key: it runs its command, or acts like a tap if it has
// none. Of all enabled buttons only the last one reacts; while a popup is open, only the last close button.
class AndroidBackButtonBinding : public CommandBinding {
 public:
  void HandleEnable() override;
  void HandleDisable() override;
  void HandleFrame() override;

  void RegisterBackButton();
  void UnregisterBackButton();
  bool ValidateBackButtonOnTop(bool hasPopup) const;

 private:
  void React();

  bool _isCloseButton = false;          // also reacts while a popup covers the screen
  bool _doNotSkip = false;              // never reacts by itself, even if developers let popups close automatically
  bool _ignoreBackButtonStack = false;  // reacts only while no button without this setting is enabled
  static std::vector<AndroidBackButtonBinding*> _backButtonsStack;  // the last button is on top
  DESCRIBED(AndroidBackButtonBinding)
};

}  // namespace Quib
