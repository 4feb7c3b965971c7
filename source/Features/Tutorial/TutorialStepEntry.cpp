/*
 * Lists the fields of the steps and picks the recovery statement that decides whether and where a
 * step begins.
 */
#include "source/Features/Tutorial/TutorialStepEntry.h"

#include "source/Common/Util/StringUtils.h"

namespace Quib {

DESCRIBE(StepRequirement, void, FullClassName, Data);
DESCRIBE(StepRecoveryTarget, void, Config, DeepLink);
DESCRIBE(StepRecoveryStatement, void, Requirements, Target);
DESCRIBE(StepRecoveryData, void, RecoveryStatements);
DESCRIBE(TutorialStepData, void, CanResumeTutorial, IsOnline, RecoveryData, Configurations);
DESCRIBE(TutorialStepEntry, void, Priority, Key, StepType, TutorialStep, StepData, NextStep);

// Order in the list is priority. A statement without requirements is satisfied, so it can serve as
// the last resort. The pointer leads into RecoveryStatements and is valid only while that list is
// unchanged.
const StepRecoveryStatement* StepRecoveryData::GetValidStatement() const {
  if (!RecoveryStatements) return nullptr;
  const auto found = std::ranges::find_if(*RecoveryStatements, [](const StepRecoveryStatement& statement) {
    return std::ranges::all_of(statement.Requirements, &StepRequirement::IsSatisfied);
  });
  return found == RecoveryStatements->end() ? nullptr : &*found;
}
// A missing list lets the step begin, but an empty one doesn't.
bool StepRecoveryData::CanStart() const { return !RecoveryStatements || GetValidStatement(); }
// Nullopt comes only from a satisfied statement without a target.
std::optional<StepRecoveryTarget> StepRecoveryData::GetValidConfiguration() const {
  const StepRecoveryStatement* statement = GetValidStatement();
  return statement ? statement->Target : StepRecoveryTarget();
}

std::string TutorialStepEntry::ToString() const {
  return StringUtils::TryFormat("Key = {0} | Tutorial Step = {1}", Key, TutorialStep);
}

}  // namespace Quib
