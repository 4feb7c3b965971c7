#include "source/Game/Queue/RestartGameToUpdatePopupQueueCommand.h"

#include "framework/Locator/ServiceFactory.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Game/Queue/ExecutionConstraints.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UIStateConstants.h"

namespace Quib {

using State = UIStateConstants;

const std::vector<std::string> RestartGameToUpdatePopupQueueCommand::VadovUIStates{State::END_MATCH_ANY, State::VADOV,
                                                                                   State::LOADING_01};

RestartGameToUpdatePopupQueueCommand::RestartGameToUpdatePopupQueueCommand(
    ERestartQueueCommandType restartQueueCommandType, std::shared_ptr<const ErrorConfigData> errorConfigData)
    : BaseQueueCommand(EQueuePriority::MsgRouter_RestartGameDueUpdate, false, false),
      _restartQueueCommandType(restartQueueCommandType),
      _errorConfigData(std::move(errorConfigData)) {
  static const auto notInBattle = std::make_shared<const NotAtVadovGameState>();
  static const auto notAtItsEnd = std::make_shared<const NotAtOneOfTheseUiStatesConstraint>(VadovUIStates);
  AddConstraint(notInBattle);
  AddConstraint(notAtItsEnd);
}

void RestartGameToUpdatePopupQueueCommand::Execute() {
  constexpr int32_t newContent = 24, noContent = -9002;
  bool isUpdate = _restartQueueCommandType == ERestartQueueCommandType::UpdateGameStaticContent;
  ErrorNotificationMessage prompt;
  prompt.Behaviour = EErrorBehaviour::CriticalError;
  prompt.Title = isUpdate ? "update_detected_title" : "critical_error_title";
  prompt.Message = isUpdate ? "update_detected_message" : "critical_error_message";
  prompt.Code = isUpdate ? newContent : noContent;
  prompt.ErrorConfigData = _errorConfigData;
  Morvent::MessageRouter::RaiseMessage(prompt);
  BaseQueueCommand::Execute();
}

bool RestartGameToUpdatePopupQueueCommand::IsInBattle() {
  auto game = Glidan::ServiceFactory::Instance().Resolve<QuibStateManager>(true);
  return (game && game->IsInVadovState()) || UIManagerUtils::IsAtOneOfTheseStates(VadovUIStates);
}

}  // namespace Quib
