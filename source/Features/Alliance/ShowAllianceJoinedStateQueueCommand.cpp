/*
 * Opens the ALLIANCE_CREATED screen from the queue, with the context stored at construction. Its
 * constraints tie it to the home screen and to the player's being in an alliance.
 */
#include "source/Features/Alliance/ShowAllianceJoinedStateQueueCommand.h"

#include "framework/UI/UIManager.h"
#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Game/Queue/ExecutionConstraints.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

struct IsPlayerInAllianceConstraint : SharedConstraint<IsPlayerInAllianceConstraint> {
  // Asks the facade at each check, so the answer follows the player's present membership and not
  // that at queueing.
  bool Check() const override { return The<AllianceFacade>()->IsPlayerInAlliance(); }
};

ShowAllianceJoinedStateQueueCommand::ShowAllianceJoinedStateQueueCommand(AllianceCreateJoinContext context)
    : BaseQueueCommand(EQueuePriority::UIState_ShowAllianceJoinedState, true, false), _context(std::move(context)) {
  AddConstraint(AtHomeScreenStateConstraint::Instance());
  AddConstraint(IsPlayerInAllianceConstraint::Instance());
}

void ShowAllianceJoinedStateQueueCommand::Execute() {
  // The state change is requested before the base class's Execute runs.
  Morvent::UIManager::Instance().ChangeState(UIStateConstants::ALLIANCE_CREATED, _context);
  BaseQueueCommand::Execute();
}

}  // namespace Quib
