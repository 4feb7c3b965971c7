#include "source/Features/BattleModes/End/VadovSettingsViewModel.h"

#include "source/Common/Sound/AudioMixerController.h"
#include "source/Features/BattleView/BattleViewStates.h"
#include "source/Game/Device/MobileFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(VadovSettingsViewModel, BattlePopupViewModel, IsMusicEnabled, IsSfxEnabled, OnMusicButtonPressed,
         OnSfxButtonPressed, OnContinueButtonPressed, OnSurrenderButtonPressed);

void VadovSettingsViewModel::OnShow() {
  BattlePopupViewModel::OnShow();
  ShowSwitches();
}

void VadovSettingsViewModel::ShowSwitches() {
  const auto device = The<MobileFacade>();
  IsMusicEnabled = device->EnableMusic();
  IsSfxEnabled = device->EnableSfx();
}

void VadovSettingsViewModel::OnMusicButtonPressed() {
  const auto device = The<MobileFacade>();
  device->SetEnableMusic(!device->EnableMusic());
  if (const auto mixer = AudioMixerController::Instance()) mixer->SetMusicEnabled(device->EnableMusic());
  ShowSwitches();
}

void VadovSettingsViewModel::OnSfxButtonPressed() {
  const auto device = The<MobileFacade>();
  device->SetEnableSfx(!device->EnableSfx());
  if (const auto mixer = AudioMixerController::Instance()) mixer->SetSfxEnabled(device->EnableSfx());
  ShowSwitches();
}

void VadovSettingsViewModel::OnSurrenderButtonPressed() { Open(BattleViewStates::SURRENDER_POPUP); }

}  // namespace Quib
