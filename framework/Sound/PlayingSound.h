#pragma once

#include "framework/Sound/SoundVariation.h"

namespace Morvent {

// A sound that was started, or none. Copies know the same one. It stays silent about what its source plays afterwards.
class PlayingSound {
 public:
  PlayingSound() = default;
  explicit PlayingSound(Engine::Ref<SoundVariation> soundVariationInstance);  // what the variation plays now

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
