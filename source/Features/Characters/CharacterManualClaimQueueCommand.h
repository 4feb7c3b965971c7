#pragma once

#include "source/Game/Queue/ChangeStateQueueCommand.h"

namespace Quib {

class CharacterDataInfo;

// Offers to unlock a character once the player has all its pieces.
class CharacterManualClaimQueueCommand : public ChangeStateQueueCommand {
 public:
  explicit CharacterManualClaimQueueCommand(std::string piecesId);
  bool IsValid() override;
  void Execute() override;

 private:
  std::string _piecesId;
  std::shared_ptr<CharacterDataInfo> _characterDataInfo;
};

}  // namespace Quib
