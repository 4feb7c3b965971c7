#include "source/Features/AllianceWars/Enlistment/AllianceWarsLoadingScreens.h"

#include "engine/animation/Animator.h"
#include "framework/UI/UIManager.h"
#include "source/Features/Alliance/PlayerItemAlliance.h"
#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "source/Features/AllianceWars/Models/WarGroupStateInfo.h"
#include "source/Game/Screens/UILayerConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(AllianceWarsLoadingScreenViewModel, LoadingScreenTipsViewModel, ShipVisual, AllianceCloseLoadingScreen);
DESCRIBE(AllianceWarsZippletLoadingViewModel, ViewModel);

void AllianceWarsLoadingScreenViewModel::OnShow() {
  LoadingScreenTipsViewModel::OnShow();
  const auto wars = The<AllianceWarsFacade>();
  const auto war = wars->GetWarGroupStateInfo();
  const auto alliance = war ? war->GetPlayerItemAlliance(wars->GetPlayerAllianceId()) : nullptr;
  if (alliance) ShipVisual = alliance->AllianceFlagSourceAndPaletteAssetIds();
}

void AllianceWarsLoadingScreenViewModel::AllianceCloseLoadingScreen() {
  Morvent::UIManager::Instance().DisableLayer(UILayerConstants::LAYER_TWO);
}

static constexpr const char* _isOn = "Zipplet On";

void AllianceWarsZippletLoadingViewModel::HandleCreation() {
  ViewModel::HandleCreation();
  _animator = Owner().Find<Engine::Animator>();
}
void AllianceWarsZippletLoadingViewModel::OnShow() {
  ViewModel::OnShow();
  if (_animator) _animator->SetBool(_isOn, true);
}
void AllianceWarsZippletLoadingViewModel::OnHide() {
  ViewModel::OnHide();
  if (_animator) _animator->SetBool(_isOn, false);
}

}  // namespace Quib
