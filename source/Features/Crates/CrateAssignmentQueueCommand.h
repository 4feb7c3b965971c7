#pragma once

#include "source/Game/Queue/BaseQueueCommand.h"

namespace Quib {

class PlayerItemCrate;

// Asks the player in which bank to keep a new crate. Not valid once the crate has a place, or is open.
class CrateAssignmentQueueCommand : public BaseQueueCommand {
 public:
  explicit CrateAssignmentQueueCommand(std::shared_ptr<PlayerItemCrate> crate);
  bool IsValid() override;
  void Execute() override;

 private:
  std::shared_ptr<PlayerItemCrate> _crate;
};

}  // namespace Quib
