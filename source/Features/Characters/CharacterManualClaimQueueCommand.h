#pragma once

#include "source/Game/Queue/ChangeStateQueueCommand.h"

namespace Quib {

class CharacterDataInfo;

// Offers the player to unlock a character for which all pieces are there.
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
