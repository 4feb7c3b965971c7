#include "source/Game/Queue/GoToBeforeTeamSelectionCommand.h"

#include "framework/Locator/ServiceFactory.h"
#include "framework/UI/UIManager.h"
#include "source/Game/Queue/ExecutionConstraints.h"
#include "source/Game/Queue/QueueService.h"
#include "source/Game/Screens/BackButtonFacade.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UIStateConstants.h"

namespace Quib {

GoToBeforeTeamSelectionCommand::GoToBeforeTeamSelectionCommand()
    : BaseQueueCommand(EQueuePriority::UIState_GoToBeforeTeamSelection, true, false) {
  AddConstraint(AtHomeScreenStateConstraint::Instance());
}

bool GoToBeforeTeamSelectionCommand::IsValid() {  // a player who has left the screen is not called back
  return BaseQueueCommand::IsValid() &&
         UIManagerUtils::IsAtOneOfTheseStates(
             {UIStateConstants::HOME, UIStateConstants::LOADING_01, UIStateConstants::LOADING_ZIPPLET});
}

static Engine::Ref<BackButtonFacade> BackButton() {
  return Glidan::ServiceFactory::Instance().Resolve<BackButtonFacade>();
}

void GoToBeforeTeamSelectionCommand::Execute() {
  BackButton()->ReloadBeforeBattleState();
  BaseQueueCommand::Execute();
  // If the team was chosen at home, the player is there already, and no change of the UI state starts the next command.
  Glidan::ServiceFactory::Instance().Resolve<QueueService>()->TryExecuteOnNextFrame();
}

void GoToBeforeTeamSelectionAndChangeStateCommand::Execute() {
  BackButton()->ReloadBeforeBattleStack();
  Morvent::UIManager::Instance().ChangeState(_targetState);
  GoToBeforeTeamSelectionCommand::Execute();
}

}  // namespace Quib
