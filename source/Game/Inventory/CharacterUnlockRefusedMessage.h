#pragma once

#include <string>

namespace Quib {

struct CharacterUnlockRefusedMessage {  // the player doesn't get the character that was about to be unlocked
  std::string CharacterId;
};

}  // namespace Quib
