#include "source/Features/Alliance/ShowAllianceJoinedStateQueueCommand.h"

#include "framework/Locator/ServiceFactory.h"
#include "framework/UI/UIManager.h"
#include "source/Features/Alliance/AllianceFacade.h"
#include "source/Game/Queue/ExecutionConstraints.h"
#include "source/Game/Screens/UIStateConstants.h"

namespace Quib {

struct IsPlayerInAllianceConstraint : SharedConstraint<IsPlayerInAllianceConstraint> {
  bool Check() const override {
    return Glidan::ServiceFactory::Instance().Resolve<AllianceFacade>(true)->IsPlayerInAlliance();
  }
};

ShowAllianceJoinedStateQueueCommand::ShowAllianceJoinedStateQueueCommand(AllianceCreateJoinContext context)
    : BaseQueueCommand(EQueuePriority::UIState_ShowAllianceJoinedState, true, false), _context(std::move(context)) {
  AddConstraint(AtHomeScreenStateConstraint::Instance());
  AddConstraint(IsPlayerInAllianceConstraint::Instance());
}

void ShowAllianceJoinedStateQueueCommand::Execute() {
  Morvent::UIManager::Instance().ChangeState(UIStateConstants::ALLIANCE_CREATED, _context);
  BaseQueueCommand::Execute();
}

}  // namespace Quib
