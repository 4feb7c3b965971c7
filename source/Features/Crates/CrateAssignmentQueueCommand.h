#pragma once

#include "source/Game/Queue/BaseQueueCommand.h"

namespace Quib {

class PlayerItemCrate;

// Asks the player where he wants to keep a crate, unless it has found its place.
class CrateAssignmentQueueCommand : public BaseQueueCommand {
 public:
  explicit CrateAssignmentQueueCommand(std::shared_ptr<PlayerItemCrate> crate);
  bool IsValid() override;
  void Execute() override;

 private:
  std::shared_ptr<PlayerItemCrate> _crate;
};

}  // namespace Quib
