#pragma once

#include "source/Game/Queue/BaseQueueCommand.h"

namespace Quib {

class WarNodeStateInfo;

// After a battle the player sees the node for which he has fought, as it is by then. Waits for the invasion's map.
class ChangeUIStateFromAllianceWarsInvasionScreenCommand : public BaseQueueCommand {
 public:
  explicit ChangeUIStateFromAllianceWarsInvasionScreenCommand(const WarNodeStateInfo& node);
  void Execute() override;

 private:
  std::string _allianceId, _nodeId;
};

}  // namespace Quib
