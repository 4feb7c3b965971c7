#pragma once

#include <string>

#include "engine/core/Type.h"

namespace Quib {

// What players write for others to read. Whoever has a client of his own can send anything.
ENUM(EPlayersWords, None = 0, PlayerName = 1, AllianceName = 2, AllianceNameWithTag = 3, AllianceMessage = 4,
     JoinRequest = 5, ChatMessage = 6);

struct PlayersWords {
  static int32_t MostLetters(EPlayersWords kind);  // that the game's own field for them takes
  // For a text that may have tags: the words stand there as they were written, on one line, and no longer than their
  // field allows. None: these are the game's own, and may have tags themselves.
  static std::string Show(EPlayersWords kind, const std::string& words);
};

}  // namespace Quib
