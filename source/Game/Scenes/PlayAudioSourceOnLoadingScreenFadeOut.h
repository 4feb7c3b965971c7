#pragma once

#include "engine/audio/Audio.h"

namespace Quib {

struct LoadingScreenFadeOutStartMessage;

// Starts the sound of a place when the loading screen fades out.
class PlayAudioSourceOnLoadingScreenFadeOut : public Engine::Component {
 public:
  void HandleEnable() override;
  void HandleDisable() override;

 private:
  void HandleFadeOut(const LoadingScreenFadeOutStartMessage&);

  Engine::Ref<Engine::AudioSource> _audioSource;
  float _volume = 0;  // decibels, of music and ambience
  DESCRIBED(PlayAudioSourceOnLoadingScreenFadeOut)
};

}  // namespace Quib
