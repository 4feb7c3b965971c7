#pragma once

#include "source/Game/Queue/BaseQueueCommand.h"

namespace Quib {

// Requests the player's status again, once the current run is over.
struct GiftGrabRefreshQueueCommand : BaseQueueCommand {
  explicit GiftGrabRefreshQueueCommand(EQueuePriority priority) : BaseQueueCommand(priority, false, false) {}
  bool CanExecute() override;
  void Execute() override;
};

}  // namespace Quib
