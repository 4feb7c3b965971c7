#include "source/Game/Queue/ChangeStateQueueCommand.h"

#include "framework/UI/UIManager.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UIStateConstants.h"

namespace Quib {

ChangeStateQueueCommand::ChangeStateQueueCommand(std::string state, EQueuePriority priority, bool invalidDuringTutorial,
                                                 Engine::Any context, bool canExecuteDuringTutorial)
    : BaseQueueCommand(priority, invalidDuringTutorial, canExecuteDuringTutorial),
      _targetState(std::move(state)),
      _context(std::move(context)) {}

void ChangeStateQueueCommand::Execute() {
  Morvent::UIManager::Instance().ChangeState(_targetState, _context);
  BaseQueueCommand::Execute();
}

std::string ChangeStateQueueCommand::ToString() {
  return BaseQueueCommand::ToString() +
         StringUtils::TryFormat("| _targetState = '{0}' | _context = '{1}' ", _targetState, _context.ToText());
}

ChangeStateFromHomeScreenCommand::ChangeStateFromHomeScreenCommand(std::string state, EQueuePriority priority,
                                                                   bool invalidDuringTutorial, Engine::Any context)
    : ChangeStateQueueCommand(std::move(state), priority, invalidDuringTutorial, std::move(context)) {
  AddConstraint(AtHomeScreenStateConstraint::Instance());
}

static std::vector<std::string> HomeAndAllianceStates() {
  std::vector<std::string> states{UIStateConstants::HOME};
  const auto& ofAlliance = UIManagerUtils::GetAllianceUIStates();
  states.insert(states.end(), ofAlliance.begin(), ofAlliance.end());
  return states;
}
ChangeStateHomeOrAllianceCommand::ChangeStateHomeOrAllianceCommand(std::string state, EQueuePriority priority)
    : ChangeStateQueueCommand(std::move(state), priority) {
  AddConstraint(std::make_shared<const AtOneOfTheseUiStatesConstraint>(HomeAndAllianceStates()));
}

}  // namespace Quib
