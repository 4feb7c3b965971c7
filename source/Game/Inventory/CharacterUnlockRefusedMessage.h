#pragma once

#include <string>

namespace Quib {

struct CharacterUnlockRefusedMessage {  // the player doesn't get the character whom he was about to unlock
  std::string CharacterId;
};

}  // namespace Quib
