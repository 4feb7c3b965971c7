#include "source/Features/AllianceWars/Enlistment/AllianceWarsLoadingScreens.h"

#include "engine/animation/Animator.h"
#include "framework/UI/UIManager.h"
#include "source/Game/Screens/UILayerConstants.h"

namespace Quib {

DESCRIBE(AllianceWarsLoadingScreenViewModel, LoadingScreenTipsViewModel, AllianceCloseLoadingScreen);
DESCRIBE(AllianceWarsZippletLoadingViewModel, ViewModel);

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
