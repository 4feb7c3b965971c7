#pragma once

#include <string>
#include "engine/core/Object.h"

namespace Engine {
struct AudioClip;
}

namespace Quib {

// An animation or the game requests a sound by a word. Listeners that know the word play it.
struct GenericSoundMessage {
  std::string Identifier;
};
struct ChangeAudioClipMessage {  // for the audio source with that name
  std::string Identifier;
  Engine::Ref<Engine::AudioClip> AudioClip;
};

}  // namespace Quib
