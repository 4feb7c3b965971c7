#include "source/Features/Home/Buttons/UIGameStateControl.h"

#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "sdk/errorreporter/ErrorReporterPackage.h"
#include "source/Common/Sound/AudioMixerController.h"
#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Features/BattleModes/BattleRetryMessages.h"
#include "source/Features/BattleModes/RetryBattleFacade.h"
#include "source/Features/BattleView/Cameras/QuibAudioView.h"
#include "source/Features/Crates/CrateAssignmentQueueCommand.h"
#include "source/Features/Crates/CrateFacade.h"
#include "source/Features/Crates/DeliverySystemFacade.h"
#include "source/Features/Gacha/GachaStates.h"
#include "source/Features/InAppMessages/InAppMessageManager.h"
#include "source/Features/Raids/MatchMakingFacade.h"
#include "source/Features/Tutorial/TutorialFacade.h"
#include "source/Game/Analytics/AnalyticsManager.h"
#include "source/Game/Device/MobileFacade.h"
#include "source/Game/Links/DeepLinkManager.h"
#include "source/Game/Queue/ChangeStateQueueCommand.h"
#include "source/Game/Queue/QueueService.h"
#include "source/Game/Queue/RestartGameToUpdatePopupQueueCommand.h"
#include "source/Game/Scenes/QuibSceneManager.h"
#include "source/Game/Scenes/SceneConstants.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Screens/UiFlowFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(UIGameStateControl, Engine::Component, _fadeTime, _sfxVolume, _cityBuilderMusicVolume,
         _cityBuilderAmbienceVolume);

using Morvent::UIManager;
static constexpr float _silence = AudioMixerController::MIN_PARAMETER_VALUE;

static void SetSfxVolume(float volume) {
  if (auto mixer = AudioMixerController::Instance()) {
    mixer->SetParameterValue(EAudioMixerParameter::SfxVolume, volume, false);
  }
}

void UIGameStateControl::HandleSceneStart() {
  AnalyticsManager::Instance().TrackStartupComplete();
  const auto states = The<QuibStateManager>();
  states->OnStateChange().Add(Engine::Bind<&UIGameStateControl::HandleGameState>(this));
  HandleGameState(GameState::Initialization, states->CurrentState());
  StartRoutine(OpenFirstScreen());
  SetSfxVolume(_silence);
  auto device = The<MobileFacade>();
  device->EnableNotificationForTheFirstTime();
  device->UpdatePushNotificationInfo();
  device->SetupDefaultNotifications();
  if (auto alliance = The<AllianceFacade>()) alliance->ProcessPlayerAlliance();
  The<UiFlowFacade>()->Initialize();
  UIManager::Instance().OnBeforeViewStateChange.Add(Engine::Bind<&UIGameStateControl::HandleUIState>(this));
}

Engine::Routine UIGameStateControl::OpenFirstScreen() {
  UIManager::Instance().DisableLayer(0);
  InAppMessageManager::Instance().Setup();
  co_await Engine::Seconds(1.5);
  const auto tutorial = The<TutorialFacade>();
  const auto brokenOffBattle = The<RetryBattleFacade>();
  if (brokenOffBattle && brokenOffBattle->IsRetryingBattle()) {
    UIManager::Instance().ForceState(UIStateConstants::LOADING_01, true);
    Morvent::MessageRouter::RaiseMessage(ProcessDataStepFinishedMessage{0});
  } else {
    const bool isIntro =
        (tutorial && tutorial->IsPlayingIntro()) || The<QuibSceneManager>()->IsSceneLoaded(SceneConstants::SCENE_INTRO);
    UIManager::Instance().ChangeState(isIntro ? UIStateConstants::INTRO : UIStateConstants::HOME);
  }
  SetSfxVolume(_sfxVolume);
  co_await Engine::NextFrame();
  // A link that arrived during the start must not interrupt a battle.
  co_await Engine::Until([] { return !RestartGameToUpdatePopupQueueCommand::IsInBattle(); });
  DeepLinkManager::Instance().Initialize();
}

void UIGameStateControl::HandleGameState(GameState, GameState newState) {
  switch (newState) {
    case GameState::Gacha:
      return UIManager::Instance().ChangeState(GachaStates::GACHA);
    case GameState::Pranking:
      DeepLinkManager::Instance().Block();
      FadeMusic(_silence, _silence);
      CallLater(_fadeTime, [] { The<QuibAudioView>()->StopAll(); });
      return UIManager::Instance().ChangeState(UIStateConstants::VADOV);
    case GameState::GiftGrab:
      DeepLinkManager::Instance().Block();
      return FadeMusic(_silence, _silence);
    case GameState::Home:
      DeepLinkManager::Instance().UnBlock();
      FadeMusic(_cityBuilderMusicVolume, _cityBuilderAmbienceVolume);
      return UIManager::Instance().ChangeState(UIStateConstants::HOME);
    default:
      return;
  }
}

void UIGameStateControl::FadeMusic(float musicVolume, float ambienceVolume) const {
  auto mixer = AudioMixerController::Instance();
  if (!mixer) return;
  mixer->FadeParameterToValue(EAudioMixerParameter::MusicVolume, musicVolume, _fadeTime);
  mixer->FadeParameterToValue(EAudioMixerParameter::AmbiencesVolume, ambienceVolume, _fadeTime);
}

// ---- What awaits the player at home

static void OfferPlaceForCrate() {
  const auto crates = The<CrateFacade>();
  if (crates && crates->IsPostponed) return;
  const auto delivery = The<DeliverySystemFacade>();
  auto queue = The<QueueService>();
  if (!delivery || queue->QueueContainsCommand<CrateAssignmentQueueCommand>()) return;
  if (auto crate = delivery->OrphanCrate()) queue->Enqueue(std::make_shared<CrateAssignmentQueueCommand>(crate));
}

static void ReturnFromRevenge() {
  auto raids = The<MatchMakingFacade>();
  if (!raids || !raids->IsReturningFromRevenge) return;
  raids->ResetRevengeState();
  The<QueueService>()->Enqueue(std::make_shared<ChangeStateQueueCommand>(
      UIStateConstants::BANK_MANAGER_POPUP, EQueuePriority::UIState_GoToBankManagerAfterRevenge, true));
}

void UIGameStateControl::HandleUIState(const std::string& previous, const std::string& next, int32_t,
                                       const Engine::Any&) {
  if (next == UIStateConstants::HOME) {
    OfferPlaceForCrate();
    ReturnFromRevenge();
  }
  auto reporter = Kestrix::ErrorReporter::ErrorReporterPackage::ErrorReporterApi;
  if (reporter) reporter->Log("[STATE CHANGE]: '" + previous + "' to '" + next + "'");
}

}  // namespace Quib
