#include "source/Features/Tutorial/TutorialGroupsController.h"

#include <set>

#include "engine/core/Text.h"
#include "framework/Locator/ServiceFactory.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Storage/AccountDataProvider.h"
#include "source/Common/Storage/PlayerPrefsPersistenceService.h"
#include "source/Features/Tutorial/TutorialMessages.h"
#include "source/Features/Tutorial/TutorialModelsContent.h"
#include "source/Features/Tutorial/TutorialRecoveryFacade.h"
#include "source/Features/Tutorial/TutorialRequestManager.h"
#include "source/Features/Tutorial/TutorialServiceOnline.h"

namespace Quib {

using Group = TutorialGroupsController::Group;
using Step = TutorialGroupsController::Step;
using Preferences = PlayerPrefsPersistenceService;
using enum EPersistentDataKey;

static constexpr char _completedStepsListSeparator = ';';

// The server only stores the first tutorial. So the device stores the completed contextual tutorials of each player who
// has played here, for when that player logs in again.
static PersistentKey ContextualTutorialsKey() {
  return "TutorialCompletedStepsIds_" + Preferences::GetString(AccountOwner);
}

static const AccountDataProvider::Memory _progress([] {
  if (Preferences::HasSavedData(TutorialCompletedStepsIds)) {
    Preferences::SetString(ContextualTutorialsKey(), Preferences::GetString(TutorialCompletedStepsIds));
  }
  for (const auto key : {TutorialCompletedStepsIds, TutorialOnRailsRecoveryStepKey, FtueMarkedAsCompletedInBackend}) {
    Preferences::DeleteSavedData(key);
  }
});

static Step Find(const TutorialGroup::StepsByName& steps, const std::string& name) {
  const auto found = steps.find(name);
  return found == steps.end() ? nullptr : found->second;
}

// ---- Groups

TutorialGroup::TutorialGroup(Step firstStepEntry, const StepsByName& allSteps)
    : FirstStepEntry(std::move(firstStepEntry)) {
  for (Step step = FirstStepEntry; step; step = Find(allSteps, step->NextStep)) {
    // The content leads back to an earlier step.
    if (std::ranges::find(_stepSequence, step) != _stepSequence.end()) break;
    _stepSequence.push_back(step);
    IsOnRailsGroup |= step->StepType == ETutorialStepType::Intro;
  }
}

bool TutorialGroup::IsAfterStep(const std::string& currentStep, int32_t currentConfig, const std::string& step,
                                int32_t config) const {
  if (Engine::CompareText(currentStep, step, true) == 0) return currentConfig >= config;
  for (const Step& entry : _stepSequence) {
    if (entry->TutorialStep == currentStep) return false;
    if (entry->TutorialStep == step) return true;
  }
  return false;
}

Step TutorialGroup::GetStepWithKey(int32_t key) const {
  const auto found = std::ranges::find(_stepSequence, key, [](const Step& step) { return step->Key; });
  return found == _stepSequence.end() ? nullptr : *found;
}

// ---- All groups and steps

TutorialGroupsController::TutorialGroupsController(const TutorialModelsContent& models, TutorialServiceOnline& service)
    : _tutorialRequestManager(Glidan::ServiceFactory::Instance().Resolve<TutorialRequestManager>(true)),
      _tutorialService(service) {
  for (const TutorialStepEntry& entry : models.StepConfigList) {
    _steps[entry.TutorialStep] = std::make_shared<const TutorialStepEntry>(entry);
  }
  CreateTutorialGroups();
}

void TutorialGroupsController::CreateTutorialGroups() {
  const bool hasReturned = !Preferences::HasSavedData(TutorialCompletedStepsIds);
  const std::vector<std::string> completed = Preferences::GetStringArray(
      hasReturned ? ContextualTutorialsKey() : TutorialCompletedStepsIds, _completedStepsListSeparator);
  std::set<std::string> followers;
  for (const auto& [name, step] : _steps) followers.insert(step->NextStep);
  for (const auto& [name, step] : _steps) {
    if (followers.contains(name)) continue;
    const bool isCompleted = std::ranges::find(completed, name) != completed.end();
    (isCompleted ? _completedGroups : Groups).push_back(std::make_shared<TutorialGroup>(step, _steps));
  }
}

Group TutorialGroupsController::GetOnRailsGroup() const {
  const auto found = std::ranges::find(Groups, true, &TutorialGroup::IsOnRailsGroup);
  return found == Groups.end() ? nullptr : *found;
}

TutorialGroupsController::Steps TutorialGroupsController::GetOnRailsSequence() const {
  const Group group = GetOnRailsGroup();
  return group ? group->StepSequence() : Steps();
}

TutorialGroupsController::Steps TutorialGroupsController::GetContextualSteps() const {
  Steps steps;
  for (const auto& [name, step] : _steps) {
    if (step->StepType == ETutorialStepType::Contextual) steps.push_back(step);
  }
  return steps;
}

// ---- Completed groups

bool TutorialGroupsController::IsCompleted(const TutorialGroup& group) const {
  return std::ranges::any_of(_completedGroups, [&](const Group& one) { return one.get() == &group; });
}
bool TutorialGroupsController::HasCompletedOnRails() const {
  return std::ranges::any_of(_completedGroups, &TutorialGroup::IsOnRailsGroup);
}
bool TutorialGroupsController::HasContextualCompleted(int32_t stepKey) const {
  return std::ranges::any_of(_completedGroups,
                             [stepKey](const Group& group) { return group->FirstStepEntry->Key == stepKey; });
}

bool TutorialGroupsController::CanStart(const TutorialGroup& group) const {
  return !IsCompleted(group) && group.FirstStepEntry->StepData.RecoveryData.CanStart();
}

bool TutorialGroupsController::IsOnRailsCompleted() {
  if (Preferences::GetBool(FtueMarkedAsCompletedInBackend) || HasCompletedOnRails()) return true;
  const Group group = GetOnRailsGroup();
  if (group && CanStart(*group)) return false;
  if (group) SetOnRailsTutorialCompleted();
  return true;
}

// Saved immediately, because the device may end the game at any time.
bool TutorialGroupsController::CompleteGroup(const Group& group) {
  if (!group || IsCompleted(*group)) return false;
  _completedGroups.push_back(group);
  std::string names;
  for (const Group& one : _completedGroups) names += one->FirstStepEntry->TutorialStep + _completedStepsListSeparator;
  Preferences::SetString(TutorialCompletedStepsIds, names);
  Preferences::Save();
  return true;
}
bool TutorialGroupsController::CompleteOnRailsGroup() { return CompleteGroup(GetOnRailsGroup()); }

void TutorialGroupsController::SetOnRailsTutorialCompleted() {
  if (_tutorialRequestManager) _tutorialRequestManager->RemoveTutorialRequestExecutor();
  CompleteOnRailsGroup();  // stored on the device, too, in case the server's response is lost later
  if (!EarlySyncAccountCalled) _tutorialService->RequestTutorialCompletion({});
  CurrentGroup = nullptr;
  CurrentStep = nullptr;  // the tutorial may end in the middle of a step
  SendCompletedGroupMessage(ETutorialStepType::Basics);
}

void TutorialGroupsController::SendCompletedGroupMessage(ETutorialStepType stepType) {
  Morvent::MessageRouter::RaiseMessage(TutorialFinishedMessage{stepType});
  Morvent::MessageRouter::RaiseMessage(TutorialUpdateMessage());
}

// ---- Starting a group

bool TutorialGroupsController::StartTutorialStepAndGroup(const Step& step, const Group& group) {
  if (CurrentStep || IsCompleted(*group)) return false;
  CurrentGroup = group;
  CurrentStep = step;
  CurrentStepConfig = 0;
  return true;
}

bool TutorialGroupsController::StartTutorialStep(const Step& step) {
  const auto group = std::ranges::find(Groups, step, &TutorialGroup::FirstStepEntry);
  if (group == Groups.end() || !StartTutorialStepAndGroup(step, *group)) return false;
  // Marked as completed at the beginning, because it is offered only once.
  if (step->StepType == ETutorialStepType::Contextual) CompleteCurrentGroup();
  return true;
}

void TutorialGroupsController::StartOnRailsTutorial() {
  const Group group = GetOnRailsGroup();
  if (!group) return;
  const Step left = TutorialRecoveryFacade::HasOnRailsRecoveryStep()
                        ? group->GetStepWithKey(TutorialRecoveryFacade::GetRecoveryOnRailsStepKey())
                        : nullptr;
  StartTutorialStepAndGroup(left ? left : group->FirstStepEntry, group);
}

// ---- Moving on

void TutorialGroupsController::GoTo(const Step& step) {
  CurrentStep = step;
  CurrentStepConfig = 0;
  if (!step || !CurrentGroup->IsOnRailsGroup || !step->StepData.CanResumeTutorial) return;
  TutorialRecoveryFacade::PersistOnRailsRecoveryStepKey(step->Key);
}

void TutorialGroupsController::AdvanceTutorial() {
  if (!CurrentGroup) return;
  if (CurrentStep && CurrentStepConfig + 1 < int32_t(CurrentStep->StepData.Configurations.size())) {
    ++CurrentStepConfig;
    return;
  }
  const auto& sequence = CurrentGroup->StepSequence();
  const auto current = std::ranges::find(sequence, CurrentStep);
  if (current != sequence.end()) {
    GoTo(current + 1 == sequence.end() ? nullptr : current[1]);
  } else {
    // The step belongs to another group, to which a jump has led.
    GoTo(CurrentStep ? Find(_steps, CurrentStep->NextStep) : nullptr);
  }
  if (CurrentStep) return;
  if (CurrentGroup->IsOnRailsGroup) {
    SetOnRailsTutorialCompleted();
  } else {
    SendCompletedGroupMessage(ETutorialStepType::Contextual);
    CurrentGroup = nullptr;
  }
}

void TutorialGroupsController::AdvanceTutorial(const std::string& stepName) {
  const Step step = Find(_steps, stepName);
  if (!CurrentGroup || !step) return;
  const Step before = CurrentStep;
  GoTo(step);
  CallAnalyticsForSkippedSteps(before);
}

// Reports `from` and the steps between it and the current one as skipped, unless they are completed.
void TutorialGroupsController::CallAnalyticsForSkippedSteps(const Step& from) {
  bool isSkipped = false;
  for (const auto& [name, step] : _steps) {
    if (step == CurrentStep) return;
    isSkipped |= step == from;
    if (!isSkipped || _tutorialService->IsStepCompleted(*step)) continue;
    const auto moments = int32_t(step->StepData.Configurations.size());
    for (int32_t i = 0; i < moments; ++i) _tutorialService->RequestTutorialStepComplete(step, i, true);
  }
}

}  // namespace Quib
