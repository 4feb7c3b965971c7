#pragma once

#include <optional>

#include "source/Features/Tutorial/TutorialStepConfig.h"
#include "source/Game/Services/TutorialFinishedMessage.h"

namespace Quib {

// One kind of requirement. The class's described fields are its settings.
struct BaseRequirementConstraint : Engine::Object {
  virtual bool IsSatisfied() const = 0;
  DESCRIBED(BaseRequirementConstraint)
};

// A condition on the player's data: the class of the requirement, found by the last part of its name, and its settings.
struct StepRequirement {
  std::string FullClassName;
  std::string Data;  // JSON
  // Created when first needed; null: the class or its settings can't be read.
  mutable std::optional<std::shared_ptr<const BaseRequirementConstraint>> Made;
  bool IsSatisfied() const;  // true for an empty requirement
  RECORD(StepRequirement)
};
struct StepRecoveryTarget {
  int32_t Config = 0;    // the index of the moment at which the step begins
  std::string DeepLink;  // opened first
  RECORD(StepRecoveryTarget)
};
struct StepRecoveryStatement {
  std::vector<StepRequirement> Requirements;
  std::optional<StepRecoveryTarget> Target = StepRecoveryTarget();  // none: the step is skipped
  RECORD(StepRecoveryStatement)
};

// Decides whether a step can begin, and at which moment.
struct StepRecoveryData {
  // nullopt: the step can always begin. Otherwise the first satisfied statement counts.
  std::optional<std::vector<StepRecoveryStatement>> RecoveryStatements;
  bool CanStart() const;
  std::optional<StepRecoveryTarget> GetValidConfiguration() const;  // if no statement is satisfied, the first moment
  const StepRecoveryStatement* GetValidStatement() const;           // null: no statement is satisfied
  RECORD(StepRecoveryData)
};

struct TutorialStepData {
  bool CanResumeTutorial = false;  // after a restart the tutorial can resume at this step
  bool IsOnline = false;           // false: during the first tutorial, requests get recorded responses
  StepRecoveryData RecoveryData;
  std::vector<TutorialStepConfig> Configurations;
  RECORD(TutorialStepData)
};

// A step of the tutorial, as the content defines it.
struct TutorialStepEntry {
  int32_t Priority = 0, Key = 0;
  ETutorialStepType StepType = ETutorialStepType::Basics;
  std::string TutorialStep;  // its name
  TutorialStepData StepData;
  std::string NextStep;  // "": this is the last step
  std::string ToString() const;
  RECORD(TutorialStepEntry)
};

}  // namespace Quib
