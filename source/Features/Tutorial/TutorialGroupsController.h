#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/Error.h"

namespace Quib {

struct TutorialModelsContent;
struct TutorialStepEntry;

// Steps that follow each other.
class TutorialGroup : public Engine::Object {
 public:
  using Step = std::shared_ptr<const TutorialStepEntry>;

  Step FirstStepEntry;
  bool IsOnRailsGroup = false;  // the first tutorial, which the player can't leave

  bool IsAfterStep(const std::string& /*currentStep*/, int32_t /*currentConfig*/, const std::string& /*step*/,
                   int32_t /*config*/) const {
    Engine::NotBuilt("TutorialGroup::IsAfterStep");
  }
  Step GetStepWithKey(int32_t /*key*/) const { Engine::NotBuilt("TutorialGroup::GetStepWithKey"); }  // none: not here
};

// Where the player is in the tutorial, and which groups he has finished.
class TutorialGroupsController : public Engine::Object {
 public:
  using Step = TutorialGroup::Step;
  using Group = std::shared_ptr<TutorialGroup>;

  std::vector<Group> Groups;  // not finished when the game started
  Group CurrentGroup;         // none: no tutorial runs. A current step has a group
  Step CurrentStep;
  int32_t CurrentStepConfig = 0;        // the moment of the step
  bool EarlySyncAccountCalled = false;  // the server has been told of the end already

  bool StartTutorialStep(const Step& /*step*/) { Engine::NotBuilt("TutorialGroupsController::StartTutorialStep"); }
  void StartOnRailsTutorial() { Engine::NotBuilt("TutorialGroupsController::StartOnRailsTutorial"); }
  void AdvanceTutorial() { Engine::NotBuilt("TutorialGroupsController::AdvanceTutorial"); }
  void AdvanceTutorial(int32_t /*stepKey*/) { Engine::NotBuilt("TutorialGroupsController::AdvanceTutorial"); }
  void CompleteCurrentGroup() { Engine::NotBuilt("TutorialGroupsController::CompleteCurrentGroup"); }
  void SetOnRailsTutorialCompleted() { Engine::NotBuilt("TutorialGroupsController::SetOnRailsTutorialCompleted"); }
  bool HasContextualCompleted(int32_t /*stepKey*/) const {
    Engine::NotBuilt("TutorialGroupsController::HasContextualCompleted");
  }
  bool IsOnRailsCompleted() const { Engine::NotBuilt("TutorialGroupsController::IsOnRailsCompleted"); }
  bool CanStart(const TutorialGroup& /*group*/) const { Engine::NotBuilt("TutorialGroupsController::CanStart"); }
  std::vector<Step> GetOnRailsSequence() const { Engine::NotBuilt("TutorialGroupsController::GetOnRailsSequence"); }
  std::vector<Step> GetContextualSteps() const { Engine::NotBuilt("TutorialGroupsController::GetContextualSteps"); }
};

// Which marked parts of the scenes are awake. Who is, stays so.
class TutorialMarkersController : public Engine::Object {
 public:
  bool UpdateMarkerActivation(const std::string& /*marker*/) {
    Engine::NotBuilt("TutorialMarkersController::UpdateMarkerActivation");
  }
  bool HasMarkerConfig(const std::string& /*marker*/) const {
    Engine::NotBuilt("TutorialMarkersController::HasMarkerConfig");
  }
  void UpdateActivationConfigs() { Engine::NotBuilt("TutorialMarkersController::UpdateActivationConfigs"); }
};

}  // namespace Quib
