#include "source/Features/Tutorial/TutorialStepEntry.h"

#include "source/Common/Util/StringUtils.h"

namespace Quib {

DESCRIBE(StepRequirement, void, FullClassName, Data);
DESCRIBE(StepRecoveryTarget, void, Config, DeepLink);
DESCRIBE(StepRecoveryStatement, void, Requirements, Target);
DESCRIBE(StepRecoveryData, void, RecoveryStatements);
DESCRIBE(TutorialStepData, void, CanResumeTutorial, IsOnline, RecoveryData, Configurations);
DESCRIBE(TutorialStepEntry, void, Priority, Key, StepType, TutorialStep, StepData, NextStep);

bool StepRecoveryData::CanStart() const {
  if (!RecoveryStatements) return true;
  Engine::NotBuilt("StepRecoveryData::CanStart");
}

std::string TutorialStepEntry::ToString() const {
  return StringUtils::TryFormat("Key = {0} | Tutorial Step = {1}", Key, TutorialStep);
}

}  // namespace Quib
