#pragma once

#include "source/Common/ViewModels/InitializableViewModel.h"

namespace Quib {

// There is no calendar for him now.
class LoginCalendarComingSoonPopupViewModel : public InitializableViewModel {
 public:
  void OnContinueButtonPressed();
  DESCRIBED(LoginCalendarComingSoonPopupViewModel)
};

// Names the calendars that have ended before his eyes.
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
