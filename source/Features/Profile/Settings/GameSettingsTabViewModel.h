#pragma once

#include "source/Common/ViewModels/ViewModel.h"

namespace Quib {

// The switches of the settings, which are stored on the device, and the buttons that lead out of the game.
class GameSettingsTabViewModel : public ViewModel {
 public:
  PropertyBinding<bool> IsNotificationEnabled, IsSfxEnabled, IsMusicEnabled, IsHighPerformanceEnabled;
  PropertyBinding<bool> ShowDoNoSellInfoButton;

  void HandleEnable() override;
  void HandleSfxButtonPressed();
  void HandleMusicButtonPressed();
  void HandleHighPerformanceButtonPressed();
  void HandleNotificationButtonPressed();

  void OnFacebookButtonPressed();
  void OnDiscordButtonPressed();
  void OnInstagramButtonPressed();
  void HandleHelpButtonPressed();
  void HandleTermsOfService();
  void HandlePrivacyPolicy();
  void HandleDataSharingConsentButtonPressed();
  DESCRIBED(GameSettingsTabViewModel)
};

}  // namespace Quib
