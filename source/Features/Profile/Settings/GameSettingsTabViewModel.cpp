#include "source/Features/Profile/Settings/GameSettingsTabViewModel.h"

#include "framework/UI/UIManager.h"
#include "source/Common/Sound/AudioMixerController.h"
#include "source/Common/Util/DeviceUtility.h"
#include "source/Features/Legal/ExternalUrlFacade.h"
#include "source/Features/Legal/GDPRFacade.h"
#include "source/Features/Legal/HelpFacade.h"
#include "source/Features/Profile/ProfileStates.h"
#include "source/Game/Device/MobileFacade.h"
#include "source/Game/Screens/UILayerConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(GameSettingsTabViewModel, ViewModel, IsNotificationEnabled, IsSfxEnabled, IsMusicEnabled,
         IsHighPerformanceEnabled, ShowDoNoSellInfoButton, HandleSfxButtonPressed, HandleMusicButtonPressed,
         HandleHighPerformanceButtonPressed, HandleNotificationButtonPressed, OnFacebookButtonPressed,
         OnDiscordButtonPressed, OnInstagramButtonPressed, HandleHelpButtonPressed, HandleTermsOfService,
         HandlePrivacyPolicy, HandleDataSharingConsentButtonPressed);

void GameSettingsTabViewModel::HandleEnable() {
  ViewModel::HandleEnable();
  const auto gdpr = The<GDPRFacade>();
  ShowDoNoSellInfoButton = !gdpr->IsGDPRRequired() || !gdpr->IsGeolocationSuccessful;
  const auto device = The<MobileFacade>();
  IsSfxEnabled = device->EnableSfx();
  IsMusicEnabled = device->EnableMusic();
  IsNotificationEnabled = device->EnableNotification();
  IsHighPerformanceEnabled = MobileFacade::EnableHighPerformance();
}

// ---- Switches

void GameSettingsTabViewModel::HandleSfxButtonPressed() {
  const auto device = The<MobileFacade>();
  device->SetEnableSfx(!device->EnableSfx());
  IsSfxEnabled = device->EnableSfx();
  if (const auto mixer = AudioMixerController::Instance()) mixer->SetSfxEnabled(IsSfxEnabled);
}
void GameSettingsTabViewModel::HandleMusicButtonPressed() {
  const auto device = The<MobileFacade>();
  device->SetEnableMusic(!device->EnableMusic());
  IsMusicEnabled = device->EnableMusic();
  if (const auto mixer = AudioMixerController::Instance()) mixer->SetMusicEnabled(IsMusicEnabled);
}
void GameSettingsTabViewModel::HandleHighPerformanceButtonPressed() {
  MobileFacade::SetEnableHighPerformance(!MobileFacade::EnableHighPerformance());
  IsHighPerformanceEnabled = MobileFacade::EnableHighPerformance();
  DeviceUtility::ApplyHighPerformanceMode(IsHighPerformanceEnabled);
}
void GameSettingsTabViewModel::HandleNotificationButtonPressed() {
  const auto device = The<MobileFacade>();
  device->SetEnableNotifications(!device->EnableNotification());
  device->UpdatePushNotificationInfo();
  IsNotificationEnabled = device->EnableNotification();  // stays off if the device doesn't allow notifications
}

// ---- Buttons that leave the game

void GameSettingsTabViewModel::OnFacebookButtonPressed() { The<ExternalUrlFacade>()->OpenFacebook(); }
void GameSettingsTabViewModel::OnDiscordButtonPressed() { The<ExternalUrlFacade>()->OpenDiscord(); }
void GameSettingsTabViewModel::OnInstagramButtonPressed() { The<ExternalUrlFacade>()->OpenInstagram(); }
void GameSettingsTabViewModel::HandleHelpButtonPressed() { The<HelpFacade>()->RequestSupport(true); }
void GameSettingsTabViewModel::HandleTermsOfService() { The<HelpFacade>()->ShowTerms(); }
void GameSettingsTabViewModel::HandlePrivacyPolicy() { The<HelpFacade>()->ShowPrivacy(); }
void GameSettingsTabViewModel::HandleDataSharingConsentButtonPressed() {
  auto& ui = Morvent::UIManager::Instance();
  ui.DisableLayer(UILayerConstants::GAME_SETTINGS_LAYER);
  ui.ChangeState(ProfileStates::CPRA_POPUP);
}

}  // namespace Quib
