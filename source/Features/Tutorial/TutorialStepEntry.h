#pragma once

#include <optional>

#include "source/Features/Tutorial/TutorialStepConfig.h"
#include "source/Game/Services/TutorialFinishedMessage.h"

namespace Quib {

// Something that must be so of the player's state: a class that can tell, and its settings.
struct StepRequirement {
  std::string FullClassName;
  std::string Data;  // JSON
  RECORD(StepRequirement)
};
struct StepRecoveryTarget {
  int32_t Config = 0;    // the moment of the step at which it begins
  std::string DeepLink;  // what is opened first
  RECORD(StepRecoveryTarget)
};
struct StepRecoveryStatement {
  std::vector<StepRequirement> Requirements;
  StepRecoveryTarget Target;
  RECORD(StepRecoveryStatement)
};

// When a step may begin, and where.
struct StepRecoveryData {
  std::optional<std::vector<StepRecoveryStatement>> RecoveryStatements;  // none: always
  bool CanStart() const;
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
