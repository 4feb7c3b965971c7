#pragma once

#include "source/Game/Queue/ChangeStateQueueCommand.h"

namespace Quib {

class CharacterDataInfo;

// Offers the player to unlock a character for which all pieces are there.
class CharacterManualClaimQueueCommand : public ChangeStateQueueCommand {
 public:
  explicit CharacterManualClaimQueueCommand(std::string characterItemId);  // the id of the character's pieces
  bool IsValid() override;
  void Execute() override;

 private:
  std::string _characterItemId;
  std::shared_ptr<CharacterDataInfo> _characterDataInfo;
};

}  // namespace Quib
