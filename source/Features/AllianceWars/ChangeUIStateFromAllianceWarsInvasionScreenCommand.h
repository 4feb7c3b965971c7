#pragma once

#include "source/Game/Queue/BaseQueueCommand.h"

namespace Quib {

class WarNodeStateInfo;

// After a battle, opens the popup of the attacked node in its newest state. Waits until the invasion's screen shows.
class ChangeUIStateFromAllianceWarsInvasionScreenCommand : public BaseQueueCommand {
 public:
  explicit ChangeUIStateFromAllianceWarsInvasionScreenCommand(const WarNodeStateInfo& node);
  void Execute() override;

 private:
  std::string _allianceId, _nodeId;
};

}  // namespace Quib
