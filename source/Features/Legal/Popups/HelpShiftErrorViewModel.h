#pragma once

#include "source/Common/ViewModels/InitializableViewModel.h"

namespace Quib {

struct ErrorNotificationMessage;

// A failure with which only customer service can help. It shows the device's id, for the player to pass on.
class HelpShiftErrorViewModel : public InitializableViewModel, public IQuibUIActivatorObserver {
 public:
  PropertyBinding<std::string> DeviceIdBinding;

  bool HasActivatedOnce() const override { return _hasActivatedOnce; }
  void SetUIActive(bool active) override;  // the popup keeps listening to errors while it is hidden
  void OnShow() override;
  void ErrorHandler(const ErrorNotificationMessage& message);
  void OnShowHelpPressed();

 private:
  bool _hasActivatedOnce = false;
  DESCRIBED(HelpShiftErrorViewModel)
};

}  // namespace Quib
