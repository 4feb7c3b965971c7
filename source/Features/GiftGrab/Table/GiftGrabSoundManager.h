#pragma once

#include "engine/audio/Audio.h"

namespace Quib {

// Music and ambience of the game of the hidden gifts.
class GiftGrabSoundManager : public Engine::Component {
 public:
  static inline Engine::Ref<GiftGrabSoundManager> Instance;  // the first manager

  float FadeTime() const { return _fadeTime; }
  void Disable() const;  // fades the sounds out
  void StopAudios() const;
  void HandleCreation() override;
  void HandleEnable() override;

 private:
  void Fade(float musicVolume, float ambienceVolume) const;

  float _fadeTime = 1;                           // seconds
  float _musicVolume = 0, _ambiencesVolume = 0;  // decibels
  std::vector<Engine::Ref<Engine::AudioSource>> _audioSources;
  DESCRIBED(GiftGrabSoundManager)
};

}  // namespace Quib
