#pragma once

#include "source/Common/Errors/ErrorNotificationMessage.h"
#include "source/Game/Queue/BaseQueueCommand.h"

namespace Quib {

ENUM(ERestartQueueCommandType, CriticalError = 0, UpdateGameStaticContent = 1);

// Tells the player that the game has to restart: for new content, or because that could not be loaded. Never in a
// battle, nor on the screens of its end.
class RestartGameToUpdatePopupQueueCommand : public BaseQueueCommand {
 public:
  RestartGameToUpdatePopupQueueCommand(ERestartQueueCommandType restartQueueCommandType,
                                       std::shared_ptr<const ErrorConfigData> errorConfigData);
  void Execute() override;

  static bool IsInBattle();  // then the popup would wait

 private:
  static const std::vector<std::string> VadovUIStates;

  ERestartQueueCommandType _restartQueueCommandType;
  std::shared_ptr<const ErrorConfigData> _errorConfigData;
};

}  // namespace Quib
