#pragma once

#include <string>
#include "engine/core/Object.h"

namespace Engine {
struct AudioClip;
}

namespace Quib {

// Sent by an animation or the game. Listeners that know the identifier start or stop a sound.
struct GenericSoundMessage {
  std::string Identifier;
};
struct ChangeAudioClipMessage {  // for ChangeAudioClip components with that identifier
  std::string Identifier;
  Engine::Ref<Engine::AudioClip> AudioClip;
};

}  // namespace Quib
