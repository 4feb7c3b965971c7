#pragma once

#include "source/Common/ViewModels/InitializableViewModel.h"

namespace Quib {

// Says that there is no calendar now.
class LoginCalendarComingSoonPopupViewModel : public InitializableViewModel {
 public:
  void OnContinueButtonPressed();
  DESCRIBED(LoginCalendarComingSoonPopupViewModel)
};

// Names the calendars that have ended while the player looked at them.
class LoginCalendarExpiredPopupViewModel : public ViewModel {
 public:
  PropertyBinding<std::string> Message;

  void SetData(const Engine::Any& data) override;
  void ResetData(const Engine::Any& data) override { AppendCalendarName(data); }  // one more, while it is open
  void OnContinueButtonPressed();

 private:
  void AppendCalendarName(const Engine::Any& data);

  std::string _names;
  DESCRIBED(LoginCalendarExpiredPopupViewModel)
};

}  // namespace Quib
