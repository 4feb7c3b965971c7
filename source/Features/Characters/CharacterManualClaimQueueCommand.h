#pragma once

#include "source/Game/Queue/ChangeStateQueueCommand.h"

namespace Quib {

class CharacterDataInfo;

// Offers the player a character for whom he has all pieces.
class CharacterManualClaimQueueCommand : public ChangeStateQueueCommand {
 public:
  explicit CharacterManualClaimQueueCommand(std::string characterItemId);  // of the pieces
  bool IsValid() override;
  void Execute() override;

 private:
  std::string _characterItemId;
  std::shared_ptr<CharacterDataInfo> _characterDataInfo;
};

}  // namespace Quib
