#include "source/Features/Home/Town/HomeScreenTransitionController.h"

#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "source/Common/Sound/AudioMixerController.h"
#include "source/Features/Home/HomeScreenAnalyticsController.h"
#include "source/Features/Home/Town/HomeScreenCamera.h"
#include "source/Game/Analytics/AnalyticsManager.h"
#include "source/Game/Scenes/HomeMessages.h"
#include "source/Game/Screens/UIStateConstants.h"

namespace Quib {

using Morvent::MessageRouter;
using Morvent::UIManager;
using Mixer = AudioMixerController;

DESCRIBE(HomeScreenTransitionController, ViewModel, OnHomeVisible, DeactivateHomeScreen);

static void FadeTownSounds(float level) {
  if (const auto mixer = Mixer::Instance()) {
    mixer->FadeParameterToValue(EAudioMixerParameter::ObjectsAmbiencesVolume, level, 1);
  }
}

void HomeScreenTransitionController::OnSceneStart() {
  AnalyticsManager::Instance().StartSnappinessMeasure(SnappinessAction::OpenHomeScreen);
  UIManager::Instance().OnAfterViewStateChange.Add(Engine::Bind<&HomeScreenTransitionController::FollowState>(this));
  ActivateHomeScreen();
  AnalyticsManager::Instance().EndSnappinessMeasure(SnappinessAction::OpenHomeScreen);
  HomeScreenAnalyticsController::Instance().TrackHomeOnEnter();
}
void HomeScreenTransitionController::HandleEnable() {
  ViewModel::HandleEnable();
  FadeTownSounds(Mixer::MIN_PARAMETER_VALUE);
}
void HomeScreenTransitionController::HandleDisable() {
  FadeTownSounds(Mixer::NORMAL_PARAMETER_VALUE);
  ViewModel::HandleDisable();
}

void HomeScreenTransitionController::FollowState(const std::string&, const std::string& next, int32_t layer,
                                                 const Engine::Any&) {
  if (layer != 0) return;
  if (next != UIStateConstants::HOME) return DeactivateHomeScreen();
  ActivateHomeScreen();
  HomeScreenAnalyticsController::Instance().TrackHomeOnEnter();
}

void HomeScreenTransitionController::ActivateHomeScreen() {
  StopRoutine(_hiding);  // the player has returned within half a second
  SetHomeVisible(true);
  MessageRouter::RaiseMessage(SetInputMessage{EInputSystem::HomeInput});
}
void HomeScreenTransitionController::DeactivateHomeScreen() {
  StopRoutine(_hiding);
  _hiding = StartRoutine(HideTown());
  MessageRouter::RaiseMessage(SetInputMessage{EInputSystem::MissionsInput});
}
Engine::Routine HomeScreenTransitionController::HideTown() {
  co_await Engine::RealSeconds(0.5);
  SetHomeVisible(false);
}

void HomeScreenTransitionController::SetHomeVisible(bool isVisible) {
  if (const auto camera = HomeScreenCamera::Instance()) camera->SetCameraEnabled(isVisible);
  OnHomeVisible = isVisible;
}

}  // namespace Quib
