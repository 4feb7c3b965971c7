#pragma once

#include <string>

namespace Quib {

// An animation or the game asks for a sound by a word; whoever knows it plays.
struct GenericSoundMessage {
  std::string Identifier;
};

}  // namespace Quib
