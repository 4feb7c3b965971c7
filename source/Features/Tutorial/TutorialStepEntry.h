#pragma once

#include <optional>

#include "source/Features/Tutorial/TutorialStepConfig.h"
#include "source/Game/Services/TutorialFinishedMessage.h"

namespace Quib {

// One kind of requirement. Its described fields are its settings.
struct BaseRequirementConstraint : Engine::Object {
  virtual bool IsSatisfied() const = 0;
  DESCRIBED(BaseRequirementConstraint)
};

// Something that must be so of the player's state: a kind, by the last part of its name, and its settings.
struct StepRequirement {
  std::string FullClassName;
  std::string Data;  // JSON
  // Made with the first question; null: nobody understands it.
  mutable std::optional<std::shared_ptr<const BaseRequirementConstraint>> Made;
  bool IsSatisfied() const;  // so is none at all
  RECORD(StepRequirement)
};
struct StepRecoveryTarget {
  int32_t Config = 0;    // the moment of the step at which it begins
  std::string DeepLink;  // what is opened first
  RECORD(StepRecoveryTarget)
};
struct StepRecoveryStatement {
  std::vector<StepRequirement> Requirements;
  std::optional<StepRecoveryTarget> Target = StepRecoveryTarget();  // none: the step is skipped
  RECORD(StepRecoveryStatement)
};

// When a step may begin, and where.
struct StepRecoveryData {
  std::optional<std::vector<StepRecoveryStatement>> RecoveryStatements;  // none: always; the first that holds counts
  bool CanStart() const;
  std::optional<StepRecoveryTarget> GetValidConfiguration() const;  // if none holds: the first moment
  const StepRecoveryStatement* GetValidStatement() const;           // null: none holds
  RECORD(StepRecoveryData)
};

struct TutorialStepData {
  bool CanResumeTutorial = false;  // a restart begins here
  bool IsOnline = false;           // its calls go to the server; else they are answered from what was recorded
  StepRecoveryData RecoveryData;
  std::vector<TutorialStepConfig> Configurations;
  RECORD(TutorialStepData)
};

// A step of the tutorial as it is authored.
struct TutorialStepEntry {
  int32_t Priority = 0, Key = 0;
  ETutorialStepType StepType = ETutorialStepType::Basics;
  std::string TutorialStep;  // its name
  TutorialStepData StepData;
  std::string NextStep;  // "": the last one
  std::string ToString() const;
  RECORD(TutorialStepEntry)
};

}  // namespace Quib
