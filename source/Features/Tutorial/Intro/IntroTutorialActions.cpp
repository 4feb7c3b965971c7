#include "source/Features/Tutorial/Intro/IntroTutorialActions.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "engine/files/Preferences.h"
#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "source/Common/Assets/ConnectionStatus.h"
#include "source/Common/Components/RemoteAnimatorParameter.h"
#include "source/Common/Components/ToggleEnabled.h"
#include "source/Common/Sound/AudioMixerController.h"
#include "source/Common/Sound/QuibSoundDispatcher.h"
#include "source/Features/Tutorial/Stage/TutorialAgentsManager.h"
#include "source/Features/Tutorial/Stage/TutorialManagerV2.h"
#include "source/Features/Tutorial/TutorialFacade.h"
#include "source/Features/Tutorial/TutorialMessages.h"
#include "source/Features/Tutorial/TutorialRecoveryFacade.h"
#include "source/Features/Tutorial/TutorialStepEntry.h"
#include "source/Game/Dialogs/DownloadSizePopup.h"
#include "source/Game/Dialogs/NoInternetPopup.h"
#include "source/Game/Scenes/QuibSceneManager.h"
#include "source/Game/Scenes/SceneConstants.h"
#include "source/Game/Screens/UILayerConstants.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Morvent::MessageRouter;
using Morvent::UIManager;
using Self = IntroTutorialActions;

DESCRIBE(IntroTutorialActions, Engine::Component, _stepToAct, _battleStepKey, _fadeTime, _delayToStartSkipButtonAnim,
         _skipButton, _skipButtonAnim, AdvanceStep, AdvanceConfig, OpeningCurtains, LoadHomeAssets, CheckConnectivity,
         CheckNetworkConnectivityAndAdvanceStep, End, OnTapped, OnSkipTapped);

static constexpr const char* _skipIntroInAnimKey = "skip_intro_in";
static constexpr const char* _skipIntroOutAnimKey = "skip_intro_out";
static constexpr const char* _errorUIstates[] = {UIStateConstants::NO_INTERNET_POPUP, UIStateConstants::CONNECTION_LOST,
                                                 UIStateConstants::NON_CRITICAL_ERROR, UIStateConstants::ERROR};

// ---- Lifecycle

void IntroTutorialActions::HandleCreation() {
  _anim = Owner().Find<Engine::Animator>();
  _remoteAnims = Owner().Find<RemoteAnimatorParameter>();
  _soundDispatcher = Owner().Find<QuibSoundDispatcher>();
  _backgroundButton = Owner().Find<ToggleEnabled>();
}

void IntroTutorialActions::HandleSceneStart() {
  _sceneManager = The<QuibSceneManager>();
  _tutorial = The<TutorialFacade>();
  _recovery = The<TutorialRecoveryFacade>();
  if (const auto mixer = AudioMixerController::Instance()) {
    constexpr float silence = AudioMixerController::MIN_PARAMETER_VALUE;
    mixer->FadeParameterToValue(EAudioMixerParameter::MusicVolume, silence, _fadeTime);
    mixer->FadeParameterToValue(EAudioMixerParameter::AmbiencesVolume, silence, _fadeTime);
  }
  _skipButton->Interactable = false;
  _sceneManager->PreloadScene(SceneConstants::SCENE_HOME);
  BeginAct();
  UIManager::Instance().DisableLayer(UILayerConstants::LOADING_01_LAYER);
  MessageRouter::AddListener<TutorialUpdateMessage>(Engine::Bind<&Self::HandleUpdate>(this));
  MessageRouter::AddListener<TutorialStepActivatedMessage>(Engine::Bind<&Self::HandleStep>(this));
  UIManager::Instance().OnAfterViewStateChange.Add(Engine::Bind<&Self::HandleState>(this));
}

void IntroTutorialActions::HandleDisable() {
  StopListening();
  UIManager::Instance().OnAfterViewStateChange.Remove(Engine::Bind<&Self::HandleState>(this));
}
void IntroTutorialActions::StopListening() {
  MessageRouter::RemoveListener<TutorialUpdateMessage>(Engine::Bind<&Self::HandleUpdate>(this));
  MessageRouter::RemoveListener<TutorialStepActivatedMessage>(Engine::Bind<&Self::HandleStep>(this));
}

void IntroTutorialActions::HandleFrame() {
  if (!_isSkipButtonToCome) return;
  _timer += Engine::Time::Delta();
  if (_timer > _delayToStartSkipButtonAnim) ShowSkipButton(true);
}

// ---- Acts

std::shared_ptr<const TutorialStepEntry> IntroTutorialActions::GetNextStep() const {
  if (!_tutorial) return nullptr;
  const auto& steps = _tutorial->AvailableSteps();
  const auto step = std::ranges::find(steps, ETutorialStepType::Intro, [](const auto& one) { return one->StepType; });
  return step == steps.end() ? nullptr : *step;
}

// Begins the act for the tutorial's current step, or the first act if the step has none.
void IntroTutorialActions::BeginAct() {
  const auto step = GetNextStep();
  if (!step || _stepToAct.empty()) return;
  const auto act = std::ranges::find(_stepToAct, step->TutorialStep, &StepToAct::TutorialStep);
  const bool hasAct = act != _stepToAct.end() && !act->IntroAct.empty();
  _anim->SetTrigger(hasAct ? act->IntroAct : _stepToAct.front().IntroAct);
  if (act == _stepToAct.end() - 1) LoadHomeAssets();
}

void IntroTutorialActions::FollowStep() {
  const auto step = _tutorial ? _tutorial->CurrentStepEntry() : nullptr;
  if (!step) return;
  if (step->TutorialStep == _battleStepKey) ShowSkipButton(false);
  if (!_stepToAct.empty() && step->TutorialStep == _stepToAct.back().TutorialStep) {
    _anim->SetTrigger(_stepToAct.back().IntroAct);
  }
}

void IntroTutorialActions::OnTapped(Engine::Ref<Engine::Button> button) {
  button->Interactable = false;
  _anim->SetTrigger("next");
}

// ---- The tutorial

// Ignored once the player has skipped the intro: an act that ends at that moment would move past the step to which the
// skip leads.
void IntroTutorialActions::AdvanceStep() {
  if (!_isSkipped) StartRoutine(AdvanceWhenBegun(""));
}

// A clip may end before its step has begun, so the call has to wait for that.
Engine::Routine IntroTutorialActions::AdvanceWhenBegun(std::string stepKey) {
  co_await Engine::Until(&TutorialManagerV2::StepActive);
  TutorialManagerV2::Instance()->AdvanceTutorial(stepKey);
}

void IntroTutorialActions::AdvanceConfig() {
  if (const auto tutorial = TutorialManagerV2::Instance()) tutorial->AdvanceStepConfig();
}
void IntroTutorialActions::OpeningCurtains() {
  if (const auto tutorial = TutorialManagerV2::Instance()) tutorial->ForceEnableOverlay();
}

void IntroTutorialActions::OnSkipTapped() {
  _isSkipped = true;
  _anim->SetTrigger("skip");
  StartRoutine(AdvanceWhenBegun(_battleStepKey));
  ShowSkipButton(false);
  if (_soundDispatcher) _soundDispatcher->StopAllSounds();
  if (_remoteAnims) _remoteAnims->CloseBalloonsAndTexts();
}

// Once hidden, the button isn't shown again.
void IntroTutorialActions::ShowSkipButton(bool isShown) {
  const bool wasUsable = std::exchange(_skipButton->Interactable, isShown);
  if (isShown || wasUsable) _skipButtonAnim->Play(isShown ? _skipIntroInAnimKey : _skipIntroOutAnimKey);
  _isSkipButtonToCome = false;
}

// ---- Home

void IntroTutorialActions::LoadHomeAssets() {
  if (std::exchange(_isHomeRequested, true)) return;
  const auto open = [this] {
    _recovery->ResetInventoryCaches();
    StartRoutine(OpenHome());
  };
  _recovery->RequestRecoveryModels(Engine::Bind(this, open));
}

Engine::Routine IntroTutorialActions::OpenHome() {
  static constexpr const char* isFinished = "is_loading_finished";
  _anim->SetBool(isFinished, false);
  const auto tutorial = TutorialManagerV2::Instance();
  const auto speakers = tutorial ? tutorial->PreloadTutorialAgents() : nullptr;
  co_await Engine::NextFrame();
  while (!_sceneManager->ActivatePreloadedScene(SceneConstants::SCENE_HOME)) co_await Engine::NextFrame();
  co_await Engine::NextFrame();
  // Waits for the speakers, because one of them speaks first.
  static constexpr double patience = 5;  // seconds
  co_await Engine::Until([speakers, end = Engine::Time::UnscaledNow() + patience] {
    return !speakers || speakers->Done() || Engine::Time::UnscaledNow() >= end;
  });
  _anim->SetBool(isFinished, true);
}

void IntroTutorialActions::End() {
  StopListening();
  AdvanceConfig();
  The<QuibStateManager>()->RequestStateChange(GameState::Home);
}

// ---- The connection

void IntroTutorialActions::CheckConnectivity() { StartRoutine(AwaitConnection()); }
void IntroTutorialActions::CheckNetworkConnectivityAndAdvanceStep() {
  AdvanceStep();
  CheckConnectivity();
}

Engine::Routine IntroTutorialActions::AwaitConnection() {
  if (!ConnectionStatus::HasConnection()) co_await ShowNoInternetPopupCR();
  const bool hasDecided = Engine::Preferences::Plain().Has(DownloadSizePopup::ApprovedBundleDownloadKey);
  if (hasDecided || !DownloadSizePopup::Instance().ShouldDisplayDownloadDisclosurePopup()) co_return;
  co_await DownloadSizePopup::Instance().DisplayDownloadDisclosurePopup();
}

// While an error is shown, the intro's buttons are hidden, so that the player doesn't tap them by mistake.
void IntroTutorialActions::HandleState(const std::string&, const std::string& next, int32_t, const Engine::Any&) {
  const bool isFree = ConnectionStatus::HasConnection() && std::ranges::count(_errorUIstates, next) == 0;
  _skipButton->Owner().SetActive(isFree);
  if (_backgroundButton && _backgroundButton->Target) _backgroundButton->Target->Owner().SetActive(isFree);
}

}  // namespace Quib
