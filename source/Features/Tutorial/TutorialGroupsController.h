#pragma once

#include <string>
#include <vector>

#include "engine/core/Any.h"

namespace Quib {

class TutorialRequestManager;
class TutorialServiceOnline;
struct TutorialModelsContent;
struct TutorialStepEntry;
enum class ETutorialStepType : int32_t;

// Tutorial steps that follow each other.
class TutorialGroup : public Engine::Object {
 public:
  using Step = std::shared_ptr<const TutorialStepEntry>;
  using Steps = std::vector<Step>;
  using StepsByName = Engine::OrderedMap<std::string, Step>;

  Step FirstStepEntry;
  bool IsOnRailsGroup = false;  // the first tutorial, which the player can't leave

  TutorialGroup(Step firstStepEntry, const StepsByName& allSteps);
  const Steps& StepSequence() const { return _stepSequence; }
  // Returns whether a player who is at moment `currentConfig` of `currentStep` has reached moment `config` of `step`.
  bool IsAfterStep(const std::string& currentStep, int32_t currentConfig, const std::string& step,
                   int32_t config) const;
  Step GetStepWithKey(int32_t key) const;  // none: the group has no such step

 private:
  Steps _stepSequence;
};

// Knows the player's place in the tutorial, and which groups are completed.
class TutorialGroupsController : public Engine::Object {
 public:
  using Step = TutorialGroup::Step;
  using Steps = TutorialGroup::Steps;
  using Group = std::shared_ptr<TutorialGroup>;

  std::vector<Group> Groups;  // groups that weren't completed when the game started
  Group CurrentGroup;         // none: no tutorial is running. It is set whenever there is a current step
  Step CurrentStep;
  int32_t CurrentStepConfig = 0;        // the index of the moment within the step
  bool EarlySyncAccountCalled = false;  // the server already knows that the first tutorial is completed

  TutorialGroupsController(const TutorialModelsContent& models, TutorialServiceOnline& service);
  const TutorialGroup::StepsByName& StepsDictionary() const { return _steps; }

  // `step` is the first one of a group. Returns false if another group is running, or this one is completed.
  bool StartTutorialStep(const Step& step);
  void StartOnRailsTutorial();  // resumes where the player stopped
  void AdvanceTutorial();       // goes to the next moment, or to the next step, or ends the group
  void AdvanceTutorial(const std::string& stepName);
  void CompleteCurrentGroup() { CompleteGroup(CurrentGroup); }
  bool CompleteOnRailsGroup();  // false: it was completed already, or doesn't exist
  void SetOnRailsTutorialCompleted();

  bool HasContextualCompleted(int32_t stepKey) const;  // stepKey: that of the group's first step
  bool HasCompletedOnRails() const;                    // completed on this device
  bool IsOnRailsCompleted();  // a first tutorial that can't start is marked as completed by this call
  bool CanStart(const TutorialGroup& group) const;
  Steps GetOnRailsSequence() const;
  Steps GetContextualSteps() const;

 private:
  void CreateTutorialGroups();
  Group GetOnRailsGroup() const;  // none: the first tutorial was completed before the game started
  bool IsCompleted(const TutorialGroup& group) const;
  bool StartTutorialStepAndGroup(const Step& step, const Group& group);
  void GoTo(const Step& step);
  void CallAnalyticsForSkippedSteps(const Step& from);
  bool CompleteGroup(const Group& group);
  void SendCompletedGroupMessage(ETutorialStepType stepType);

  TutorialGroup::StepsByName _steps;  // in the order of the content
  std::vector<Group> _completedGroups;
  Engine::Ref<TutorialRequestManager> _tutorialRequestManager;
  Engine::Ref<TutorialServiceOnline> _tutorialService;
};

}  // namespace Quib
