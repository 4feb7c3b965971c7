#pragma once

#include <string>
#include "engine/core/Object.h"

namespace Engine {
struct AudioClip;
}

namespace Quib {

// An animation or the game asks for a sound by a word; whoever knows it plays.
struct GenericSoundMessage {
  std::string Identifier;
};
struct ChangeAudioClipMessage {  // for the source of that name
  std::string Identifier;
  Engine::Ref<Engine::AudioClip> AudioClip;
};

}  // namespace Quib
