#pragma once

#include "framework/Sound/SoundVariation.h"

namespace Morvent {

// A handle to a started sound, or an empty one. Copies refer to the same sound. It has no effect on later sounds of the
// same source.
class PlayingSound {
 public:
  PlayingSound() = default;
  explicit PlayingSound(Engine::Ref<SoundVariation> soundVariationInstance);  // refers to the variation's current sound

  Engine::Ref<Engine::AudioSource> AudioSource() const;
  bool IsPlaying() const;  // false while the sound fades away
  bool IsLooping() const;
  void Stop();
  void FadingStop(float fadeDuration);

 private:
  bool IsValidInstance() const;
  Engine::Ref<SoundVariation> _soundVariationInstance;
  int32_t _playNumber = 0;
};

}  // namespace Morvent
