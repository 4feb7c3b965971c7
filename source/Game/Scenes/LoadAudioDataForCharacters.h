#pragma once

#include "engine/audio/Audio.h"

namespace Quib {

// Loads the sounds of all objects below it before they are first played, and keeps them loaded as long as it exists.
class LoadAudioDataForCharacters : public Engine::Component {
 public:
  void HandleCreation() override;
  void HandleDestruction() override;

 private:
  std::vector<Engine::Ref<Engine::AudioClip>> _clips;  // kept, because the objects below are gone when this one ends
  DESCRIBED(LoadAudioDataForCharacters)
};

}  // namespace Quib
