#pragma once

#include "engine/audio/Audio.h"

namespace Quib {

// The sounds below it are ready before they are first heard, as long as it is there.
class LoadAudioDataForCharacters : public Engine::Component {
 public:
  void HandleCreation() override;
  void HandleDestruction() override;

 private:
  std::vector<Engine::Ref<Engine::AudioClip>> _clips;  // at its end the objects below it are gone already
  DESCRIBED(LoadAudioDataForCharacters)
};

}  // namespace Quib
