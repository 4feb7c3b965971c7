#pragma once

#include <string>

#include "engine/core/Type.h"

namespace Quib {

// The kinds of texts that players write for others. They can contain anything, because a modified client can send
// anything.
ENUM(EPlayerText, None = 0, PlayerName = 1, AllianceName = 2, AllianceNameWithTag = 3, AllianceMessage = 4,
     JoinRequest = 5, ChatMessage = 6);

struct PlayerText {
  static int32_t MaxLetters(EPlayerText kind);  // the limit of the game's own input field
  // Prepares such a text for a label that supports tags: it is shown exactly as it was written, on one line, and cut to
  // the limit of its field. None is for the game's own texts, which may contain tags.
  static std::string Show(EPlayerText kind, const std::string& words);
};

}  // namespace Quib
