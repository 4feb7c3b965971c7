#include "source/Game/Queue/RestartGameToUpdatePopupQueueCommand.h"

#include "framework/Locator/ServiceFactory.h"
#include "framework/Messaging/MessageRouter.h"
#include "framework/UI/UIManager.h"
#include "source/Game/Queue/ExecutionConstraints.h"
#include "source/Game/Screens/UIStateConstants.h"

namespace Quib {

using State = UIStateConstants;

const std::vector<std::string> RestartGameToUpdatePopupQueueCommand::VadovUIStates{State::END_MATCH_ZAPH,
                                                                                   State::END_MATCH_ARENA,
                                                                                   State::END_MATCH_CAMPAIGN,
                                                                                   State::END_MATCH_COMPETITIVE,
                                                                                   State::END_MATCH_ALLIANCE_WARS,
                                                                                   State::END_MATCH_DAILY_CHALLENGES,
                                                                                   State::END_MATCH_ENDURANCE,
                                                                                   State::VADOV,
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
  if (game && game->IsInVadovState()) return true;
  return std::ranges::any_of(Morvent::UIManager::Instance().CurrentStates(), [](const std::string& state) {
    return std::ranges::find(VadovUIStates, state) != VadovUIStates.end();
  });
}

}  // namespace Quib
