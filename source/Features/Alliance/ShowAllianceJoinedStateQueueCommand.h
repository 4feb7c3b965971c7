#pragma once

#include <string>

#include "source/Game/Queue/BaseQueueCommand.h"

namespace Quib {

struct AllianceCreateJoinContext {
  bool WasCreated = false;  // else joined
  std::string Name, FlagSourceId, FlagPaletteId;
  bool operator==(const AllianceCreateJoinContext&) const = default;
};

// Welcomes the player to the new alliance.
class ShowAllianceJoinedStateQueueCommand : public BaseQueueCommand {
 public:
  explicit ShowAllianceJoinedStateQueueCommand(AllianceCreateJoinContext context);
  void Execute() override;

 private:
  AllianceCreateJoinContext _context;
};

}  // namespace Quib
