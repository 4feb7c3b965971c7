#pragma once

#include <vector>

#include "engine/audio/Audio.h"

namespace Morvent {

// Background music. Of all enabled tracks, only the one with the highest priority is played, among equals the latest;
// the others fade out. A track that would restart the clip already playing removes itself.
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
  float FadeVolume() const;  // relative to the volume set in the scene
  void SetFadeVolume(float volume);

  static std::vector<Engine::Ref<MusicTrack>> CurrentTracks;  // all enabled ones, the latest last

  int32_t _framesWithoutPlaying = 0;
  Engine::Ref<Engine::AudioSource> _audioSource;
  float _defaultVolume = 0;
  DESCRIBED(MusicTrack)
};

}  // namespace Morvent
