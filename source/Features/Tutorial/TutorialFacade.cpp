#include "source/Features/Tutorial/TutorialFacade.h"

#include <algorithm>

#include "client/QuibPlatformFacade.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Features/Campaign/CampaignMessages.h"
#include "source/Features/Gadgets/GadgetService.h"
#include "source/Features/Missions/MissionsService.h"
#include "source/Features/Tutorial/ContextualTutorialContextData.h"
#include "source/Features/Tutorial/ContextualTutorialQueueCommand.h"
#include "source/Features/Tutorial/TutorialMessages.h"
#include "source/Features/Tutorial/TutorialRecoveryFacade.h"
#include "source/Features/Tutorial/TutorialRequestManager.h"
#include "source/Features/Tutorial/TutorialServiceOnline.h"
#include "source/Game/Account/AccountSystem.h"
#include "source/Game/Badges/NotificationBadgeManager.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Inventory/InventoryItemsMessage.h"
#include "source/Game/Inventory/InventoryMessages.h"
#include "source/Game/Inventory/LevelUpMessage.h"
#include "source/Game/Links/DeepLinkManager.h"
#include "source/Game/Queue/QueueService.h"
#include "source/Game/Scenes/SceneFinishedLoadMessage.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Services/GlobalTimeService.h"
#include "source/Game/Services/InitializeInventoryFacade.h"

namespace Quib {

using Client::ERequestQueueMode;
using Client::QuibPlatformFacade;
using Morvent::MessageRouter;
using enum ETutorialStepType;

static const InitializeInventoryFacade::Entry<TutorialFacade> _entry(48);

TutorialFacade::TutorialFacade(Engine::Ref<TutorialServiceOnline> tutorialService,
                               Engine::Ref<InventoryFacade> inventoryFacade)
    : _tutorialService(std::move(tutorialService)),
      _inventoryFacade(std::move(inventoryFacade)),
      _groupsController(_tutorialService->GetGroupsController()),
      _markersController(_tutorialService->GetMarkersController()) {
  ManualClaimEnabled = _tutorialService->OnRailsTutorialCompleted();
  CountTitles();
  ListenForChanges();
  UpdateAvailableSteps();
}

void TutorialFacade::Initialize(Engine::Ref<TutorialRecoveryFacade> recoveryFacade) {
  if (std::exchange(_initialized, true)) return;
  _recoveryFacade = std::move(recoveryFacade);
  Refresh();
}

// ---- Changes that may let a step begin

template <class... Messages>
static void ListenTo(Engine::Callback<void()> update) {
  (MessageRouter::AddListener<Messages>([update](const Messages&) { update(); }), ...);
}

void TutorialFacade::ListenForChanges() {
  const Engine::Callback<void()> update = Engine::Bind<&TutorialFacade::Update>(this);
  ListenTo<LevelUpMessage, TutorialFinishedMessage, TutorialTriggerInfoUpdatedMessage, CampaignsListUpdatedMessage,
           FeatureUnlockedMessage>(update);
  MessageRouter::AddListener<InventoryItemsMessage>(Engine::Bind<&TutorialFacade::HandleItems>(this));
  MessageRouter::AddListener<SceneFinishedLoadMessage>(Engine::Bind<&TutorialFacade::HandleScene>(this));
  if (const auto gadgets = The<GadgetService>()) {
    gadgets->OnGadgetListLoaded.Add(Engine::Bind<&TutorialFacade::HandleGadgetList>(this));
    gadgets->OnGadgetEquipped.Add(Engine::Bind<&TutorialFacade::HandleEquipped>(this));
    gadgets->OnPlayerReceiveGadgets.Add(update);
  }
  if (const auto missions = The<MissionsService>()) missions->OnEvaluateCallback.Add(update);
}

void TutorialFacade::Update() {
  if (_initialized) UpdateAvailableSteps();
}

void TutorialFacade::HandleItems(const InventoryItemsMessage&) {
  CountTitles();
  Update();
}
void TutorialFacade::CountTitles() {
  const auto& titles = _inventoryFacade->GetItemsByType(EPlayerItemType::PlayerTitle);
  ContextualFtueDataUpdate(EFtueContextualData::PlayerTitles, int32_t(titles.size()));
}

// Only the first list and the first equipped gadget are of interest.
void TutorialFacade::HandleGadgetList() {
  The<GadgetService>()->OnGadgetListLoaded.Remove(Engine::Bind<&TutorialFacade::HandleGadgetList>(this));
  Update();
}
void TutorialFacade::HandleEquipped(int32_t, const std::string&, const std::shared_ptr<PlayerItemGadget>&) {
  The<GadgetService>()->OnGadgetEquipped.Remove(Engine::Bind<&TutorialFacade::HandleEquipped>(this));
  Update();
}

void TutorialFacade::HandleScene(const SceneFinishedLoadMessage&) {
  if (_skipping) StartSkipping();  // the lock belonged to the screens of the last scene, and is gone with them
  if (!The<QuibStateManager>()->IsLoadingState()) Update();
}

void TutorialFacade::Refresh() {
  UpdateAvailableSteps();
  if (_markersController) _markersController->UpdateActivationConfigs();
}

void TutorialFacade::UpdateAvailableSteps() {
  if (!_groupsController) return;
  const Steps before = std::exchange(_availableSteps, {});
  if (_groupsController->CurrentStep) _availableSteps.push_back(_groupsController->CurrentStep);
  if (_groupsController->CurrentGroup) return;
  _onRailsTutorialCompleted = _groupsController->IsOnRailsCompleted();
  if (!OnRailsTutorialCompleted()) return;
  // True if the player has completed the first tutorial on another device.
  const bool wasOpen = _groupsController->CompleteOnRailsGroup();
  if (!wasOpen) QueueContextualTutorials(before);
}

// A contextual tutorial whose turn has come stays available until it begins. If it were queued again, its next turn
// would be announced, listeners would send requests, and their responses would lead back here without end.
void TutorialFacade::QueueContextualTutorials(const Steps& available) {
  const auto queue = The<QueueService>();
  for (const auto& group : _groupsController->Groups) {
    const Step& step = group->FirstStepEntry;
    if (!_groupsController->CanStart(*group)) continue;
    if (std::ranges::count(available, step) > 0) {
      _availableSteps.push_back(step);
    } else if (!queue->QueueContainsCommand<ContextualTutorialQueueCommand>(step->TutorialStep)) {
      queue->Enqueue(std::make_shared<ContextualTutorialQueueCommand>(step));
    }
  }
}

void TutorialFacade::Announce() { MessageRouter::RaiseMessage(TutorialUpdateMessage()); }

// ---- The player's progress

bool TutorialFacade::IsPlayingIntro() const { return _isPlayingIntro; }
bool TutorialFacade::IsTutorialCompleted() const { return !_currentStepEntry && OnRailsTutorialCompleted(); }
bool TutorialFacade::OnRailsTutorialCompleted() const {
  return _onRailsTutorialCompleted || _tutorialService->OnRailsTutorialCompleted();
}

bool TutorialFacade::HasActiveGroup() const { return _groupsController && _groupsController->CurrentGroup; }
int32_t TutorialFacade::CurrentStepConfig() const { return _groupsController->CurrentStepConfig; }
int32_t TutorialFacade::GetTutorialStepKey() const {
  return _currentStepEntry && _groupsController->CurrentStep ? _groupsController->CurrentStep->Key : -1;
}
TutorialFacade::Steps TutorialFacade::GetOnRailsSequentialSteps() const {
  return _groupsController->GetOnRailsSequence();
}
TutorialFacade::Steps TutorialFacade::GetContextualTutorialSteps() const {
  return _groupsController->GetContextualSteps();
}
bool TutorialFacade::HasContextualTutorialCompleted(int32_t stepKey) const {
  return _groupsController->HasContextualCompleted(stepKey);
}
bool TutorialFacade::IsFtueStage(const std::string& stageId) const { return _tutorialService->IsFtueStage(stageId); }

bool TutorialFacade::UsingInjectedRequests(const Step& step) const {
  const Step& playedStep = step ? step : _groupsController->CurrentStep;
  return !OnRailsTutorialCompleted() && playedStep && playedStep->StepType != Contextual &&
         !playedStep->StepData.IsOnline;
}

// ---- Beginning a step

bool TutorialFacade::StartStep(const Step& step) {
  if (_recoveryFacade->WaitingRecoveryModels()) return false;
  if (_currentStepEntry) return true;
  const bool isItsTurn =
      HasActiveGroup() ? _groupsController->CurrentStep == step : _groupsController->StartTutorialStep(step);
  if (isItsTurn) SetUp(step);
  return isItsTurn;
}

// The intro doesn't show any of the player's data, so they aren't loaded for it.
void TutorialFacade::SetUp(const Step& step) {
  _tutorialService->RequestTutorialStepStart(step);
  _currentStepEntry = step;
  _isPlayingIntro = step->StepType == Intro;
  LeaveRecording();
  _showsRecorded = UsingInjectedRequests(step);
  if (_showsRecorded && !_isPlayingIntro) {
    _recoveryFacade->RequestRecoveryModels(Engine::Bind<&TutorialFacade::Announce>(this));
  } else {
    Announce();
  }
}

void TutorialFacade::StartContextualTutorialStep(Step entry) { _availableSteps.push_back(std::move(entry)); }

// ---- Moving on

bool TutorialFacade::AdvanceTutorial() {
  if (!_currentStepEntry || !HasActiveGroup()) return false;
  const Step step = _currentStepEntry;
  const auto moments = int32_t(step->StepData.Configurations.size());
  const int32_t moment = _groupsController->CurrentStepConfig;
  const bool isOnRails = _groupsController->CurrentGroup->IsOnRailsGroup;
  _tutorialService->RequestTutorialStepComplete(step, moment, false);
  _groupsController->AdvanceTutorial();
  if (isOnRails && moment == std::max(moments - STEP_TO_START_SYNC, 0)) SyncEarly();
  Refresh();
  if (isOnRails && !_groupsController->CurrentStep) EndOnRails();
  // A queued popup may have waited for the tutorial to lead to it, or to end.
  if (isOnRails || !HasActiveGroup()) The<QueueService>()->TryExecuteOnNextFrame();
  if (moment + 1 < moments) return false;

  _currentStepEntry = nullptr;
  if (step->StepType == Contextual) ManualClaimEnabled = true;
  if (step->StepType == Basics && !_groupsController->CurrentStep) The<QueueService>()->TryExecute();
  OnTutorialFinished.Raise(step->StepType);
  return true;
}

bool TutorialFacade::AdvanceTutorial(const std::string& stepKey) {
  if (!_currentStepEntry || !HasActiveGroup() || !_groupsController->StepsDictionary().contains(stepKey)) return false;
  _groupsController->AdvanceTutorial(stepKey);
  _currentStepEntry = _groupsController->CurrentStep;
  _isPlayingIntro = _currentStepEntry->StepType == Intro;
  _tutorialService->RequestTutorialStepStart(_currentStepEntry);
  LeaveRecording();
  Refresh();
  return true;
}

// ---- Skipping

void TutorialFacade::StartSkipping() {
  _skipping.reset();
  _skipping = UIManagerUtils::Lock();
}
void TutorialFacade::StopSkipping() { _skipping.reset(); }

void TutorialFacade::SkipStep(const Step& step) {
  StartSkipping();
  Skip(step);
}
void TutorialFacade::CompleteAllSubsteps() {
  if (_currentStepEntry) Skip(_currentStepEntry);
}

void TutorialFacade::Skip(Step step) {
  const bool isOnRails = HasActiveGroup() && _groupsController->CurrentGroup->IsOnRailsGroup;
  // Cleared first, because a listener may begin the next step.
  if (_currentStepEntry == step) _currentStepEntry = nullptr;
  _tutorialService->RequestTutorialStepSkip(step, {});
  LeaveRecording();
  Refresh();
  if (isOnRails && !HasActiveGroup()) EndOnRails();
  if (step->StepType == Contextual) ManualClaimEnabled = true;
  Announce();
  if (!HasActiveGroup()) The<QueueService>()->TryExecuteOnNextFrame();
}

// ---- The end of the first tutorial

void TutorialFacade::EndOnRails() {
  if (_pendingSyncs > 0) _loading = UIManagerUtils::Lock(true);
  StopSkipping();
  ManualClaimEnabled |= _initialized;
  _onRailsTutorialCompleted |= _groupsController->EarlySyncAccountCalled;
}

// Loads the player's real account during the last moments of the first tutorial, so that the player needn't wait for
// it.
void TutorialFacade::SyncEarly() {
  const Step& next = _groupsController->CurrentStep;
  const bool isLast = !next || next->NextStep.empty();
  if (!isLast || TutorialRequestManager::RecordRequests() || _groupsController->EarlySyncAccountCalled) return;
  SyncAccount({});
  if (next) _tutorialService->RequestTutorialCompletion({});  // otherwise the completion has just been sent
  _groupsController->EarlySyncAccountCalled = true;
}

// However the steps with recorded responses end, the real account has to be loaded.
void TutorialFacade::LeaveRecording() {
  if (_showsRecorded && !UsingInjectedRequests()) SyncAccount({});
}

void TutorialFacade::SyncAccount(Done synced) {
  if (_groupsController->EarlySyncAccountCalled) return;
  ++_pendingSyncs;
  _showsRecorded = false;
  QuibPlatformFacade& server = QuibPlatformFacade::Instance();
  const ERequestQueueMode before = server.RequestQueueMode();
  server.SetRequestQueueMode(ERequestQueueMode::Unrestricted);
  The<GlobalTimeService>()->RemoveForcedServerTime();
  The<TutorialRequestManager>()->RemoveTutorialRequestExecutor();
  AccountSystem::Instance().SetTutorialOwner({});
  _recoveryFacade->ClearInventoryData();
  _recoveryFacade->ClearGoalsAndQuestsData();
  _recoveryFacade->RequestRecoveryModels(Engine::Bind(this, [this, before, synced] { EndSync(before, synced); }));
}

void TutorialFacade::EndSync(ERequestQueueMode modeBefore, const Done& synced) {
  if (--_pendingSyncs == 0) _loading.reset();
  QuibPlatformFacade& server = QuibPlatformFacade::Instance();
  if (server.RequestQueueMode() == ERequestQueueMode::Unrestricted) server.SetRequestQueueMode(modeBefore);
  _recoveryFacade->ResetInventoryCaches();
  synced();
  NotificationBadgeManager::Instance().Refresh();
}

// ---- The start of the game

void TutorialFacade::LoadOnRailsTutorial() {
  _groupsController->StartOnRailsTutorial();
  const Step step = _groupsController->CurrentStep;
  if (step && step->StepData.IsOnline) FindValidStep();
  UpdateAvailableSteps();
}

// The player's data on the server decide at which step the tutorial resumes. Steps without a valid entry point are
// skipped.
void TutorialFacade::FindValidStep() {
  while (const Step step = _groupsController->CurrentStep) {
    const auto target = step->StepData.RecoveryData.GetValidConfiguration();
    if (!target) {
      _tutorialService->RequestTutorialStepSkip(step, {});
      continue;
    }
    _groupsController->CurrentStepConfig = target->Config;
    if (!target->DeepLink.empty()) DeepLinkManager::Instance().OpenInternalLink(target->DeepLink, true);
    return;
  }
}

void TutorialFacade::InitializeOnRailsStep(Done ready) {
  _recoveryFacade->ClearInventoryData();
  if (const Step step = _groupsController->CurrentStep) {
    SetUp(step);
    const auto& statements = step->StepData.RecoveryData.RecoveryStatements;
    for (const StepRecoveryStatement& statement : statements.value_or(std::vector<StepRecoveryStatement>())) {
      const auto& target = statement.Target;
      if (!target || target->Config != 0 || target->DeepLink.empty()) continue;
      DeepLinkManager::Instance().OpenInternalLink(target->DeepLink, true);
    }
  }
  _recoveryFacade->WaitForRecoveryModelsAndExecute(std::move(ready));
}

// ---- Marked parts of the scenes, counters

bool TutorialFacade::UpdateMarkerActivation(const std::string& marker) {
  return _markersController->UpdateMarkerActivation(marker);
}
bool TutorialFacade::HasMarkerConfig(const std::string& marker) const {
  return _markersController->HasMarkerConfig(marker);
}
const TutorialMarkersController::Markers& TutorialFacade::GetMarkerConfigs() const {
  return _markersController->GetMarkersConfig();
}

void TutorialFacade::ContextualFtueDataUpdate(EFtueContextualData key, int32_t value) {
  ContextualTutorialContextData::UpdateValue(key, value);
}
void TutorialFacade::ContextualFtueDataIncrement(EFtueContextualData key) {
  ContextualTutorialContextData::IncrementValue(key);
}

}  // namespace Quib
