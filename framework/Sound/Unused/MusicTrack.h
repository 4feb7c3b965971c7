#pragma once

#include <vector>

#include "engine/audio/Audio.h"

namespace Morvent {

// Background music. Of all enabled tracks one is heard, the first by priority, then the latest; the others fade out.
// One that would only start the same clip again removes itself.
class MusicTrack : public Engine::Component {
 public:
  static constexpr float FadeTime = 0.7f;  // real seconds
  static constexpr float FadeSpeed = 1 / FadeTime;

  bool DisableAfterFinished = false;
  bool DestroyAfterFading = false;
  bool Persistent = false;  // survives its scene
  bool IgnoreListenerPause = true;
  int32_t Priority = 0;

  static Engine::Ref<MusicTrack> CurrentTrack();

  void HandleCreation() override;
  void HandleEnable() override;
  void HandleFrame() override;
  void HandleDisable() override;

 private:
  bool PlaysSameClip(const MusicTrack& other) const;
  void Fade();
  float FadeVolume() const;  // of the volume that the scene gives
  void SetFadeVolume(float volume);

  static std::vector<Engine::Ref<MusicTrack>> CurrentTracks;  // all enabled ones, the latest last

  int32_t _framesWithoutPlaying = 0;
  Engine::Ref<Engine::AudioSource> _audioSource;
  float _defaultVolume = 0;
  DESCRIBED(MusicTrack)
};

}  // namespace Morvent
