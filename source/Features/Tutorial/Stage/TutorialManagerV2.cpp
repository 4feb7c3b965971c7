#include "source/Features/Tutorial/Stage/TutorialManagerV2.h"

#include <algorithm>

#include "client/QuibPlatformFacade.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "engine/device/Device.h"
#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "source/Common/Assets/AssetBundleQueueManager.h"
#include "source/Common/Sound/SoundGroupPlayers.h"
#include "source/Features/Gacha/GachaFacade.h"
#include "source/Features/Goals/DailyGoalsAndQuestsFacade.h"
#include "source/Features/Store/ShopFacade.h"
#include "source/Features/Tutorial/Markers/MarkerHideBehaviour.h"
#include "source/Features/Tutorial/Stage/TutorialAgentsManager.h"
#include "source/Features/Tutorial/Stage/TutorialArrowView.h"
#include "source/Features/Tutorial/Stage/TutorialBalloonView.h"
#include "source/Features/Tutorial/TutorialFacade.h"
#include "source/Features/Tutorial/TutorialMessages.h"
#include "source/Features/Tutorial/TutorialRecoveryFacade.h"
#include "source/Features/Tutorial/TutorialStepEntry.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIRegion.h"
#include "source/Game/Queue/QueueService.h"
#include "source/Game/Scenes/QuibStateManager.h"
#include "source/Game/Screens/UILayerConstants.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Morvent::MessageRouter;
using Morvent::UIManager;

DESCRIBE(TutorialManagerV2, ViewModel, OverlayType, EnableOverlay, WaitsForTap, TutorialMeshMaterialIndex,
         TutorialMeshOrderInLayer, _arrow, _balloon, _agents, _backgroundSoundPlayer);

Engine::Ref<TutorialManagerV2> TutorialManagerV2::_instance;

static constexpr int32_t TIBBO_MESH_MATERIAL_INDEX_TUTORIAL = 1, TIBBO_MESH_ORDER_IN_LAYER_TUTORIAL = 25;

// ---- Lifecycle

void TutorialManagerV2::HandleCreation() {
  ViewModel::HandleCreation();
  _instance = this;
}

void TutorialManagerV2::OnSceneStart() {
  _tutorial = The<TutorialFacade>();
  if (!_tutorial) return;
  _recovery = The<TutorialRecoveryFacade>();
  if (!_tutorial->OnRailsTutorialCompleted()) ForceEnableOverlay();
  if (_balloon) _balloon->Hide();
  const auto& device = Engine::Device();
  static constexpr float widest = 1.77f, narrowest = 1.33f;
  _ratio = std::clamp(float(device.ScreenWidth) / float(device.ScreenHeight), narrowest, widest) / widest;
  if (_agents) _agents->Fit(_ratio);
  if (_agents) _agentsManager = std::make_shared<TutorialAgentsManager>(_agents, The<CharacterObjectFactoryUnlock>());
  TutorialMeshMaterialIndex = TIBBO_MESH_MATERIAL_INDEX_TUTORIAL;
  TutorialMeshOrderInLayer = TIBBO_MESH_ORDER_IN_LAYER_TUTORIAL;
  UIManager::Instance().OnAfterViewStateChange.Add(Engine::Bind<&TutorialManagerV2::HandleState>(this));
  MessageRouter::AddListener<TutorialUpdateMessage>(Engine::Bind<&TutorialManagerV2::HandleUpdate>(this));
  MessageRouter::AddListener<TutorialFinishedMessage>(Engine::Bind<&TutorialManagerV2::HandleFinished>(this));
  MarkerActivationCheck();
  CheckTutorial();  // the scene may start when its UI state is already shown
}

void TutorialManagerV2::HandleDestruction() {
  _availableMarkers.Clear();
  if (_agentsManager) _agentsManager->Release();
  ViewModel::HandleDestruction();
}

void TutorialManagerV2::HandleState(const std::string&, const std::string&, int32_t layer, const Engine::Any&) {
  if (layer <= UILayerConstants::ERROR_POPUP_LAYER) CheckTutorial();
}

void TutorialManagerV2::HandleUpdate(const TutorialUpdateMessage&) {
  MarkerActivationCheck();
  const auto& steps = _tutorial->AvailableSteps();
  const bool isOnScreen = _currentStepEntry && std::ranges::any_of(steps, [this](const Step& step) {
                            return step->TutorialStep == _currentStepEntry->TutorialStep;
                          });
  if (!steps.empty() && !isOnScreen) CheckTutorial();
}

void TutorialManagerV2::HandleFinished(const TutorialFinishedMessage&) {
  MarkerActivationCheck();
  ForceDisableOverlay();
  _coversAgain = false;
  _currentStepEntry = nullptr;
}

bool TutorialManagerV2::StepActive() {
  return _instance && _instance->_currentStepEntry && _instance->Owner().IsActiveInScene();
}
// The tutorial is back as soon as the player is on the screen of its next moment, even before the buttons there exist:
// the screen has to open as it does during a tutorial. A moment that isn't shown again doesn't bring it back.
bool TutorialManagerV2::IsAside() {
  if (!StepActive() || !_instance->_away.IsAside) return false;
  const Moment awaited = _instance->MomentOf(_instance->_currentStepEntry);
  return awaited && (awaited == _instance->_away.AwaitsActionAtHome || !UIManagerUtils::IsOnTop(awaited->UIState));
}

// ---- Waiting for the next moment

void TutorialManagerV2::CheckTutorial() {
  if (!_tutorial || _advancingTutorial || !Owner().IsActiveInScene()) return;
  _availableMarkers.DropGone();
  StopRoutine(_waitMarkerRegistration);
  StopRoutine(_waitAndAdvanceTutorial);
  _waitMarkerRegistration = StartRoutine(AwaitMoment());
}

TutorialManagerV2::Moment TutorialManagerV2::MomentOf(const Step& step) const {
  const auto& moments = step->StepData.Configurations;
  const auto index = size_t(_tutorial->CurrentStepConfig());
  return index < moments.size() ? Moment(step, &moments[index]) : nullptr;
}

// Returns whether the game lacks that screen, which happens if the tutorial's content is newer. A moment without a
// screen only waits, so nothing is missing.
static bool IsMissing(const std::string& screen) { return !screen.empty() && UIManagerUtils::IsAtOnLayer(screen) < 0; }

// Returns the current step. If there is none, returns a step whose screen and buttons are ready; otherwise the first
// one that can begin from this screen, or that has to be skipped.
TutorialManagerV2::Step TutorialManagerV2::ChooseStep() {
  if (_currentStepEntry) return _currentStepEntry;
  using enum EStepAdditionalAction;
  const auto& steps = _tutorial->AvailableSteps();
  const auto ready = std::ranges::find_if(steps, [this](const Step& candidate) {
    const Moment moment = MomentOf(candidate);
    return moment && UIManagerUtils::IsOnTop(moment->UIState) && _availableMarkers.AreThere(*moment);
  });
  if (ready != steps.end()) return *ready;
  const auto step = std::ranges::find_if(steps, [this](const Step& candidate) {
    const Moment moment = MomentOf(candidate);
    return moment &&
           (moment->ForcedUIState || IsMissing(moment->UIState) || UIManagerUtils::IsAtUIState(moment->UIState) ||
            moment->AdditionalAction == EnableLevelUp || moment->AdditionalAction == EnableManualClaim);
  });
  return step == steps.end() ? nullptr : *step;
}

// Chooses the next moment of a step, waits for its screen and then for its buttons, and begins it.
Engine::Routine TutorialManagerV2::AwaitMoment() {
  _candidateCfg = nullptr;
  co_await Engine::NextFrame();  // if a tap has caused this call, it may also move the tutorial on within this frame
  if (_tutorial->AvailableSteps().empty()) co_return;
  const bool isErrorShown = !UIManagerUtils::GetActiveStateOnLayer(UILayerConstants::ERROR_POPUP_LAYER).empty();
  isErrorShown ? FreeScreen() : FreeButtons();
  const Step step = ChooseStep();
  const Moment moment = step ? MomentOf(step) : nullptr;
  _tutorial->DeliveryEnabled = moment && moment->AdditionalAction == EStepAdditionalAction::EnableDelivery;
  if (moment && moment->AdditionalAction == EStepAdditionalAction::UpdateGoals) co_await LoadGoals();
  if (UIManager::Instance().CurrentStates().empty()) co_return;

  const Engine::Wait untilLoaded = Engine::Until([this] { return !_recovery->WaitingRecoveryModels(); });
  if (!moment) {
    co_await untilLoaded;
    FreeScreen();
    _currentStepEntry = nullptr;
    // The next step begins on another screen, so queued popups may open here.
    The<QueueService>()->TryExecuteOnNextFrame();
    co_return;
  }
  _candidateCfg = moment;
  if (IsMissing(moment->UIState)) {
    while (!Begin(step)) co_await Engine::NextFrame();  // Begin skips this step
    co_return;
  }
  const bool allowsPopups = AllowPopups(*moment);
  // CheckTutorial is called again when the UI state changes.
  if (moment == _away.AwaitsActionAtHome || !UIManagerUtils::IsOnTop(moment->UIState)) {
    const bool isContextual = step->StepType == ETutorialStepType::Contextual;
    if (moment->ForcedUIState && !allowsPopups) OpenScreenOf(moment, isContextual);
    co_await (isContextual ? StepAside() : UncoverPopup(moment));
    if (isContextual || !allowsPopups) co_return;  // the first tutorial waits below, as it does for a button
  }
  co_await untilLoaded;
  if (std::exchange(_coversAgain, false)) ForceEnableOverlay();
  co_await AwaitButtons(step, moment, allowsPopups);
}

// Some buttons appear only after a download, such as those of a prize wheel. A download that keeps failing counts only
// while it is being tried.
static bool IsFetching() {
  const auto& downloads = AssetBundleQueueManager::Instance();
  return downloads.HasEnqueuedBundle() || downloads.ActiveRequestsCount() > 0;
}

static bool IsResponsePending() { return Client::QuibPlatformFacade::Instance().CountPendingRequestByTag(0) > 0; }

// Returns whether the player is stuck: the overlay blocks all taps, or did so before the tutorial stepped aside, and no
// response is pending that could still bring the step's next button.
bool TutorialManagerV2::IsPlayerStuck() const {
  return _tutorial->HasActiveGroup() && (EnableOverlay || _away.IsAside) && !IsResponsePending();
}

// Begins the moment once its buttons exist, or skips the rest of the step if they never appear. While the moment gives
// way to a popup, it doesn't begin here: that popup calls CheckTutorial.
Engine::Routine TutorialManagerV2::AwaitButtons(Step step, Moment moment, bool allowsPopups) {
  static constexpr int32_t patience = 1800;  // frames; then the rest of the step is skipped
  // After a response, at least so many are left for its buttons to appear.
  static constexpr int32_t framesAfterResponse = 300;
  for (int32_t frames = 0; allowsPopups || !_availableMarkers.AreThere(*moment) || !Begin(step);) {
    co_await Engine::NextFrame();
    if (ChooseStep() != step) co_return CheckTutorial();  // meanwhile the buttons of another step have appeared
    if (Engine::Time::Delta() <= 0) continue;             // the game is paused
    if (!IsPlayerStuck()) {
      frames = std::min(frames, patience - framesAfterResponse);
    } else if (!IsFetching() && ++frames >= patience && _tutorial->StartStep(step)) {
      co_return CompleteAllSubsteps();  // only a step that has begun can be skipped
    }
  }
}

// Returns whether the player is in a battle or the gift grab. The town isn't loaded then, and only their own buttons
// lead back to it.
static bool IsOutOfTown() {
  const GameState game = The<QuibStateManager>()->CurrentState();
  return game == GameState::Pranking || game == GameState::GiftGrab;
}

// Opens the moment's screen. A contextual tutorial does so only once before the moment begins there, and not while it
// waits for an action of the player, who may do it or leave.
void TutorialManagerV2::OpenScreenOf(const Moment& moment, bool isContextual) {
  const bool awaitsAction = isContextual && moment == _shown && !moment->MessageType.empty();
  const bool leadsOut = IsOutOfTown() && UIManagerUtils::IsAtOnLayer(moment->UIState) == UILayerConstants::LAYER_ZERO;
  if (awaitsAction || moment == _away.OpenedScreenFor || leadsOut) return;
  if (isContextual && !UIManagerUtils::IsAtUIState(moment->UIState)) _away.OpenedScreenFor = moment;
  const Engine::Any context = moment->UIContext.empty() ? Engine::Any() : Engine::Any(moment->UIContext);
  UIManager::Instance().ChangeState(moment->UIState, context);
}

// Frees the screen when something else covers a contextual tutorial, which comes back when that is closed. A screen
// that the tutorial itself has opened stays covered for a while, because the next moment begins there. While the player
// does what the tutorial waits for, a battle for example, the tutorial steps aside only once the player has returned
// home. A moment at home that sends the player away for an action isn't shown again: otherwise they could never get
// past it without that action.
Engine::Routine TutorialManagerV2::StepAside() {
  const bool awaitsAction = _shown && !_shown->MessageType.empty();
  const bool isHome = UIManagerUtils::IsAtUIState(UIStateConstants::HOME);
  _away.WasHome |= isHome;  // before the wait, because the player may only pass through
  if (!_shown || awaitsAction) co_await Engine::Seconds(2);
  FreeScreen();
  if (awaitsAction && !isHome && _shown->UIState == UIStateConstants::HOME) _away.AwaitsActionAtHome = _shown;
  _away.IsAside = !awaitsAction || _away.WasHome;
  if (_away.IsAside) The<QueueService>()->TryExecuteOnNextFrame();  // queued popups may open
}

// The first tutorial never steps aside. But the player must be able to close a popup over the town, or over the screen
// of the next moment (a crate, or a second new level or character), and to leave a battle. So this removes the overlay
// until then. Where a popup's button may move the tutorial on by itself, the overlay stays for a while first.
Engine::Routine TutorialManagerV2::UncoverPopup(Moment moment) {
  const bool isOutOfTown = IsOutOfTown(), isNextAtHome = moment->UIState == UIStateConstants::HOME;
  if (!isOutOfTown) {
    const std::string popup = UIManagerUtils::GetActiveStateOnLayer(UILayerConstants::LAYER_ONE);
    const bool isThere =
        UIManagerUtils::IsAtUIState(UIStateConstants::HOME) || UIManagerUtils::IsAtUIState(moment->UIState);
    if (popup.empty() || (!isNextAtHome && (!isThere || !UIManagerUtils::IsOnTop(popup)))) co_return;
  }
  if (isOutOfTown || !isNextAtHome) co_await Engine::Seconds(2);
  _coversAgain |= EnableOverlay;
  ForceDisableOverlay();
  HideSpeech();
}

// Continues even if the goals can't be loaded.
Engine::Routine TutorialManagerV2::LoadGoals() {
  if (_updatedGoals) co_return;
  const auto loaded = Engine::Bind(this, [this] { _updatedGoals = true; });
  The<DailyGoalsAndQuestsFacade>()->LoadQuestsRequest(0, loaded, loaded);
  co_await Engine::Until([this] { return _updatedGoals; });
}

// A moment may allow characters to be claimed or a new level to be celebrated. At home these come before the tutorial
// goes on; then this returns true, unless the moment itself plays there.
bool TutorialManagerV2::AllowPopups(const TutorialStepConfig& moment) {
  using enum EStepAdditionalAction;
  const bool isClaim = moment.AdditionalAction == EnableManualClaim;
  const bool isLevelUp = moment.AdditionalAction == EnableLevelUp;
  if (!isClaim) _tutorial->ManualClaimEnabled = false;
  if (!isLevelUp && !_tutorial->OnRailsTutorialCompleted()) _tutorial->LevelUpEnabled = false;
  if ((!isClaim && !isLevelUp) || !UIManagerUtils::IsAtHomeScreenUIStateOnly()) return false;
  (isClaim ? _tutorial->ManualClaimEnabled : _tutorial->LevelUpEnabled) = true;
  The<QueueService>()->TryExecute();
  return moment.UIState != UIStateConstants::HOME;
}

// Returns false if the rest of the step contains a moment that can't end, or whose screen is missing: the player would
// be stuck in it.
static bool CanBeDone(const TutorialStepEntry& step, int32_t moment) {
  const auto& moments = step.StepData.Configurations;
  for (size_t i = size_t(moment); i < moments.size(); ++i) {
    const bool isMissing = IsMissing(moments[i].UIState);
    if (!isMissing && moments[i].CanEnd()) continue;
    Engine::Log::Error("The tutorial skips " + step.TutorialStep + ": " +
                       (isMissing ? "this version has no screen " + moments[i].UIState + "."
                                  : "it waits for the message " + moments[i].MessageType + ", which is never sent."));
    return false;
  }
  return true;
}

// Returns false if the step can't begin yet.
bool TutorialManagerV2::Begin(const Step& step) {
  MessageRouter::RemoveGlobalListener(Engine::Bind<&TutorialManagerV2::HandleMessage>(this));
  const Step before = std::exchange(_currentStepEntry, step);  // set first, because StartStep raises a message about it
  if (!_tutorial->StartStep(step)) {
    _currentStepEntry = before;
    return false;
  }
  StopRoutine(_hiding);
  _away = {};
  _tutorial->DeliveryEnabled = false;
  if (!CanBeDone(*step, _tutorial->CurrentStepConfig())) {
    CompleteAllSubsteps();
    return true;
  }
  _shown = MomentOf(step);
  if (const Moment moment = _shown) {
    _candidateCfg = nullptr;
    AllowPopups(*moment);
    MessageRouter::RaiseMessage(TutorialStepActivatedMessage{moment});
    Show(*moment);
    SelectWheelAndRegion(*moment);
    AwaitEnd(*moment);
    _availableMarkers.Apply(*moment);
  }
  return true;
}

// ---- What the tutorial shows

void TutorialManagerV2::Show(const TutorialStepConfig& moment) {
  EnableOverlay = moment.OverlayType != ETutorialOverlayType::NoOverlay;
  if (OverlayType != moment.OverlayType) OverlayType = moment.OverlayType;
  ShowBalloon(moment);
  ShowSpeaker(moment.CharacterBehaviour);
  ShowArrow(moment);
}

void TutorialManagerV2::ShowBalloon(const TutorialStepConfig& moment) {
  if (_balloon) _balloon->Show(moment.Balloon ? moment.BalloonAttrs : nullptr, _ratio);
}

void TutorialManagerV2::ShowSpeaker(ETutorialCharacterBehaviour speaker) {
  const auto before = std::exchange(_lastCharacterBehaviour, speaker);
  if (before == speaker || !_agentsManager) return;
  if (before != ETutorialCharacterBehaviour::NoCharacter) _agentsManager->HideCurrentAgent();
  _agentsManager->SetAgent(speaker);
}

void TutorialManagerV2::ShowArrow(const TutorialStepConfig& moment) {
  if (!_arrow) return;
  if (moment.ArrowBehaviour == ETutorialArrowBehaviour::NoArrow) {
    return _arrow->HandleTargetSet({}, ETutorialArrowBehaviour::NoArrow, {}, 1);
  }
  const auto* marker = _availableMarkers.Find(moment.ArrowReferenceMarker);
  if (marker) _arrow->HandleTargetSet(marker->Marker, moment.ArrowBehaviour, moment.ArrowOffset, _ratio);
}

void TutorialManagerV2::ReloadVisualElements(const std::string& stepId,
                                             const std::vector<TutorialStepConfig>& configurations) {
  if (!_currentStepEntry || _currentStepEntry->TutorialStep != stepId) return;
  const auto index = size_t(_tutorial->CurrentStepConfig());
  if (index < configurations.size()) Show(configurations[index]);
}

void TutorialManagerV2::ForceEnableOverlay() {
  EnableOverlay = true;
  OverlayType = ETutorialOverlayType::OverlayTransparent;
}
void TutorialManagerV2::ForceDisableOverlay() {
  EnableOverlay = false;
  OverlayType = ETutorialOverlayType::NoOverlay;
}

std::shared_ptr<TutorialAgentLoadingOperation> TutorialManagerV2::PreloadTutorialAgents() {
  return _agentsManager ? _agentsManager->LoadAgents() : nullptr;
}

void TutorialManagerV2::HideSpeech() {
  _lastCharacterBehaviour = ETutorialCharacterBehaviour::NoCharacter;
  if (_agentsManager) _agentsManager->HideCurrentAgent();
  if (_balloon) _balloon->Hide();
}

void TutorialManagerV2::FreeButtons() {
  WaitsForTap = false;
  if (_arrow) _arrow->HandleTargetSet({}, ETutorialArrowBehaviour::NoArrow, {}, 1);
  _availableMarkers.Restore();
}

void TutorialManagerV2::FreeScreen() {
  const Moment moment = _currentStepEntry ? MomentOf(_currentStepEntry) : nullptr;
  const bool stays = EnableOverlay && moment && moment->ActiveAfterStepCompletion &&
                     _currentStepEntry->StepType != ETutorialStepType::Contextual;
  if (!stays) ForceDisableOverlay();
  HideSpeech();
  FreeButtons();
}

void TutorialManagerV2::SelectWheelAndRegion(const TutorialStepConfig& moment) const {
  if (!moment.GachaOverride.empty()) {
    const auto wheels = The<GachaFacade>();
    if (wheels->CurrentGachaTag() != moment.GachaOverride) wheels->SelectGacha(moment.GachaOverride);
  }
  if (moment.ShopRegionOverride.empty()) return;
  const auto shop = The<ShopFacade>();
  for (const auto& region : The<GameItemFacade>()->GetGameItemsByType<GIRegion>()) {
    if (Engine::ToLower(region->Name()) != Engine::ToLower(moment.ShopRegionOverride)) continue;
    if (region->Id() != shop->GetCurrentRegionId()) shop->SelectShopBuildingsRegion(region->Id());
    return;
  }
}

// ---- How a moment ends

static bool EndsByTap(const TutorialStepConfig& moment) {
  return moment.StepBehaviour == EStepBehaviour::TapBasedAdvanceStep ||
         moment.StepBehaviour == EStepBehaviour::TapBasedAdvanceConfig;
}

void TutorialManagerV2::AwaitEnd(const TutorialStepConfig& moment) {
  WaitsForTap = EndsByTap(moment);
  if (_backgroundSoundPlayer) _backgroundSoundPlayer->SetEnabled(WaitsForTap);
  switch (moment.StepBehaviour) {
    case EStepBehaviour::TimeBasedAdvanceStep:
    case EStepBehaviour::TimeBasedAdvanceConfig:
      if (moment.Seconds <= 0) return;
      StopRoutine(_waitAndAdvanceTutorial);
      _waitAndAdvanceTutorial = StartRoutine(AdvanceAfter(moment.Seconds));
      return;
    case EStepBehaviour::MessageBasedAdvanceStep:
    case EStepBehaviour::MessageBasedAdvanceConfig:
      if (moment.MessageType.empty()) return;
      MessageRouter::AddGlobalListener(Engine::Bind<&TutorialManagerV2::HandleMessage>(this));
      return;
    default:
      StopRoutine(_waitAndAdvanceTutorial);
      _waitAndAdvanceTutorial = StartRoutine(LeaveDeadEnd(_shown));
  }
}

Engine::Routine TutorialManagerV2::AdvanceAfter(float seconds) {
  co_await Engine::Seconds(seconds);
  _waitAndAdvanceTutorial = {};
  AdvanceTutorial();
}

// Skips the rest of the step if the only button that the player may tap stays disabled. While a response is pending the
// time doesn't count, because the response may enable the button.
Engine::Routine TutorialManagerV2::LeaveDeadEnd(Moment moment) {
  static constexpr float patience = 5;
  for (float dead = 0; dead < patience;) {
    co_await Engine::NextFrame();
    if (!IsResponsePending()) dead += Engine::Time::Delta();
    if (!_availableMarkers.IsDeadEnd(*moment)) dead = 0;
  }
  _waitAndAdvanceTutorial = {};
  CompleteAllSubsteps();
}

void TutorialManagerV2::HandleMessage(const Engine::Any& message) {
  if (_currentStepEntry && _shown && Engine::TypeName(message.Kind()) == _shown->MessageType) AdvanceTutorial();
}

void TutorialManagerV2::OverlayRequestAdvance() {
  if (_currentStepEntry && _shown && EndsByTap(*_shown)) AdvanceTutorial();
}

// ---- Moving on

void TutorialManagerV2::Advance(const std::string& stepKey) {
  if (!_tutorial || _advancingTutorial) return;
  _updatedGoals = false;
  _advancingTutorial = true;
  WaitsForTap = false;
  _shown = nullptr;
  MessageRouter::RaiseMessage(AdvanceTutorialOrStepConfigMessage());
  StopRoutine(_waitMarkerRegistration);
  StopRoutine(_hiding);
  _hiding = StartRoutine(HideLastMoment());
  if (_tutorial->UsingInjectedRequests(_currentStepEntry)) {
    _recovery->WaitForRecoveryModelsAndExecute(Engine::Bind(this, [this, stepKey] { FinishAdvance(stepKey); }));
  } else {
    FinishAdvance(stepKey);
  }
}

// Hides the last moment, unless the next one follows at once. Its overlay stays, but transparent, so that nothing can
// be tapped.
Engine::Routine TutorialManagerV2::HideLastMoment() {
  co_await Engine::Seconds(0.3);
  HideSpeech();
  if (_arrow) _arrow->HandleTargetSet({}, ETutorialArrowBehaviour::NoArrow, {}, 1);
  if (EnableOverlay) OverlayType = ETutorialOverlayType::OverlayTransparent;
}

void TutorialManagerV2::FinishAdvance(const std::string& stepKey) {
  _advancingTutorial = false;
  if (!stepKey.empty()) {
    if (_tutorial->AdvanceTutorial(stepKey)) {
      FreeScreen();
      _currentStepEntry = nullptr;
    }
  } else if (_tutorial->AdvanceTutorial()) {
    HideSpeech();
    _tutorial->AvailableSteps().empty() ? FreeScreen() : FreeButtons();
    _currentStepEntry = nullptr;
  }
  MarkerActivationCheck();
  CheckTutorial();
}

void TutorialManagerV2::StopTutorial() {
  MessageRouter::RaiseMessage(AdvanceTutorialOrStepConfigMessage());
  FreeScreen();
  _currentStepEntry = nullptr;
  MarkerActivationCheck();
  CheckTutorial();
}

void TutorialManagerV2::CompleteAllSubsteps() {
  const auto tutorial = The<TutorialFacade>();
  if (!_instance || !tutorial || !tutorial->HasActiveStep()) return;
  _instance->_currentStepEntry = nullptr;  // cleared first, because the next step may begin during the call
  tutorial->CompleteAllSubsteps();
  MessageRouter::RaiseMessage(AdvanceTutorialOrStepConfigMessage());
  _instance->FreeScreen();  // the player may have to close a popup before the next step begins
}

// ---- Marked objects

bool TutorialManagerV2::RegisterMarker(ITutorialMarker& marker, bool overwritesExisting) {
  using enum TutorialMarkerRegistry::Registration;
  const auto result = _availableMarkers.Register(marker, overwritesExisting);
  if (result == Refused) return false;
  if (result == Replaced) CheckTutorial();
  MarkerActivationCheck();
  return result != Taken;
}

void TutorialManagerV2::UnregisterMarker(const ITutorialMarker& marker) {
  if (!_availableMarkers.Unregister(marker)) return;
  const Moment onScreen = _tutorial && _currentStepEntry ? MomentOf(_currentStepEntry) : nullptr;
  const Moment moment = onScreen ? onScreen : _candidateCfg;
  if (moment && std::ranges::count(moment->Markers, marker.GetMarker(), &TutorialStepMarkerConfig::Marker) > 0) {
    CheckTutorial();
  }
}

bool TutorialManagerV2::CanActivateMarker(const std::string& marker) const {
  return _tutorial && (!_tutorial->HasMarkerConfig(marker) || _tutorial->UpdateMarkerActivation(marker));
}

// Marked objects that the first tutorial hasn't reached yet are hidden.
void TutorialManagerV2::MarkerActivationCheck() {
  if (!_tutorial || _tutorial->OnRailsTutorialCompleted()) return;
  for (const auto& [name, info] : _tutorial->GetMarkerConfigs()) {
    const auto* marker = info.IsFeature ? nullptr : _availableMarkers.Find(name);
    if (!marker) continue;
    const auto hidden = marker->SceneObject->Find<MarkerHideBehaviour>();
    if (CanActivateMarker(name)) {
      Engine::Destroy(hidden);
    } else if (!hidden) {
      marker->SceneObject->Add<MarkerHideBehaviour>();
    }
  }
}

}  // namespace Quib
