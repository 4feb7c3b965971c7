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

// Steps that follow each other.
class TutorialGroup : public Engine::Object {
 public:
  using Step = std::shared_ptr<const TutorialStepEntry>;
  using Steps = std::vector<Step>;
  using StepsByName = Engine::OrderedMap<std::string, Step>;

  Step FirstStepEntry;
  bool IsOnRailsGroup = false;  // the first tutorial, which the player can't leave

  TutorialGroup(Step firstStepEntry, const StepsByName& allSteps);
  const Steps& StepSequence() const { return _stepSequence; }
  // Whether a player at that moment of `currentStep` has come to that moment of `step`.
  bool IsAfterStep(const std::string& currentStep, int32_t currentConfig, const std::string& step,
                   int32_t config) const;
  Step GetStepWithKey(int32_t key) const;  // none: not here

 private:
  Steps _stepSequence;
};

// Where the player is in the tutorial, and which groups he has finished.
class TutorialGroupsController : public Engine::Object {
 public:
  using Step = TutorialGroup::Step;
  using Steps = TutorialGroup::Steps;
  using Group = std::shared_ptr<TutorialGroup>;

  std::vector<Group> Groups;  // not finished when the game started
  Group CurrentGroup;         // none: no tutorial runs. A current step has a group
  Step CurrentStep;
  int32_t CurrentStepConfig = 0;        // the moment of the step
  bool EarlySyncAccountCalled = false;  // the server has been told of the end already

  TutorialGroupsController(const TutorialModelsContent& models, TutorialServiceOnline& service);
  const TutorialGroup::StepsByName& StepsDictionary() const { return _steps; }

  bool StartTutorialStep(const Step& step);  // the first step of an open group; one group at a time
  void StartOnRailsTutorial();               // where the player has left it
  void AdvanceTutorial();                    // to the next moment, else the next step, else to the end
  void AdvanceTutorial(const std::string& stepName);
  void CompleteCurrentGroup() { CompleteGroup(CurrentGroup); }
  bool CompleteOnRailsGroup();  // false: it was completed, or there is none
  void SetOnRailsTutorialCompleted();

  bool HasContextualCompleted(int32_t stepKey) const;  // of the group's first step
  bool HasCompletedOnRails() const;                    // on this device
  bool IsOnRailsCompleted();                           // a tutorial that can't start is completed by the question
  bool CanStart(const TutorialGroup& group) const;
  Steps GetOnRailsSequence() const;
  Steps GetContextualSteps() const;

 private:
  void CreateTutorialGroups();
  Group GetOnRailsGroup() const;  // none: the tutorial is finished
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
