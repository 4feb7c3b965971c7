#pragma once

#include <optional>

#include "engine/audio/Audio.h"
#include "framework/Sound/SoundGates.h"

namespace Morvent {

class SoundGroup;

struct SoundOptions {
  bool Repeat = false;
  float Delay = 0;  // seconds
  // If set, it starts the source, and `Delay` is ignored. If the source isn't playing afterwards, the sound ends in the
  // next frame.
  Engine::Callback<void(Engine::AudioSource& source)> Start = {};
};

// One version of a group's sound. The one in the scene is a template and never heard; the group plays copies, which
// return to the group when their source has ended.
class SoundVariation : public Engine::Component {
 public:
  float SelectionWeight = 1;  // relative probability; 0: never chosen
  int32_t MaxCountPerFrame = 0;
  float MinVolume = 1, MaxVolume = 1;
  float MinPitch = 1, MaxPitch = 1;
  bool IgnoreTimescale = false;  // fades in real time

  float AudioLength() const;
  bool IsPlaying() const;  // false while the sound fades away
  bool IsLooping() const;

  // Used by the sound system.
  Engine::AudioSource& AudioSource() const;
  bool CheckPlayCount();  // called on the template, counts for all copies
  void Initialize(SoundGroup& parentSoundGroup);
  void Play(const SoundOptions& options);
  void Play(const SoundOptions& options, Engine::Vector3 position);
  void Play(const SoundOptions& options, const Engine::Ref<Engine::SceneObject>& follow);
  void Stop();
  void FadingStop(float fadeDuration);
  int32_t PlayNumber() const { return _playNumber; }  // changes with each play

  void HandleFrame() override;

 private:
  void SetupVariation(bool repeat);
  void UpdateFollowTransform();
  void UpdateFadeOff();
  void FinishPlaying();

  mutable Engine::Ref<Engine::AudioSource> _cachedAudioSource;
  Engine::Ref<SoundGroup> _parentSoundGroup;
  std::optional<PlayCountHelper> _playCountHelper;
  int32_t _playNumber = 0;
  bool _isFollowingTransform = false;
  Engine::Ref<Engine::SceneObject> _followTransform;
  bool _isFadingOff = false;
  float _fadeOffVolumeStep = 0;  // per second
  DESCRIBED(SoundVariation)
};

}  // namespace Morvent
