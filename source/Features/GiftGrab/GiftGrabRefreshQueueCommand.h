#pragma once

#include "source/Game/Queue/BaseQueueCommand.h"

namespace Quib {

// Asks the server for the gifts anew, not while they are being played for.
struct GiftGrabRefreshQueueCommand : BaseQueueCommand {
  explicit GiftGrabRefreshQueueCommand(EQueuePriority priority) : BaseQueueCommand(priority, false, false) {}
  bool CanExecute() override;
  void Execute() override;
};

}  // namespace Quib
