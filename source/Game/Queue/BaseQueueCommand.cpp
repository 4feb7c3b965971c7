#include "source/Game/Queue/BaseQueueCommand.h"

#include <algorithm>

#include "source/Common/Util/StringUtils.h"
#include "source/Game/Queue/ExecutionConstraints.h"
#include "source/Game/Queue/PopupManagerService.h"
#include "source/Game/Screens/TutorialStatus.h"

namespace Quib {

BaseQueueCommand::BaseQueueCommand(EQueuePriority priority, bool invalidDuringTutorial, bool canExecuteDuringTutorial)
    : Priority(int32_t(priority)), _invalidDuringTutorial(invalidDuringTutorial) {
  if (canExecuteDuringTutorial) return;
  AddConstraint(TutorialFinishedConstraint::Instance());
  AddConstraint(NotInContextualTutorialConstraint::Instance());
}

void BaseQueueCommand::AddConstraint(std::shared_ptr<const IExecutionConstraint> constraint) {
  if (std::ranges::find(_constraints, constraint) == _constraints.end()) _constraints.push_back(std::move(constraint));
}

bool BaseQueueCommand::IsValid() {
  return !_invalidDuringTutorial || (TutorialStatus::IsCompleted() && !TutorialStatus::IsStepActive());
}

bool BaseQueueCommand::CanExecute() {
  return std::ranges::all_of(_constraints, [](const auto& constraint) { return constraint->Check(); }) &&
         PopupManagerService::CanExecuteQueueCommand(*this);
}

std::string BaseQueueCommand::ToString() {
  return StringUtils::TryFormat("Type: '{0}' | IsValid: '{1}' | Can Execute: '{2}' ",
                                Engine::FullTypeName(typeid(*this)), IsValid(), CanExecute());
}

}  // namespace Quib
