#include "framework/Sound/SoundVariation.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "framework/Sound/SoundGroup.h"

namespace Morvent {

DESCRIBE(SoundVariation, Engine::Component, SelectionWeight, MaxCountPerFrame, MinVolume, MaxVolume, MinPitch, MaxPitch,
         IgnoreTimescale);

Engine::AudioSource& SoundVariation::AudioSource() const {
  if (!_cachedAudioSource) _cachedAudioSource = Owner().Require<Engine::AudioSource>();
  return *_cachedAudioSource;
}

float SoundVariation::AudioLength() const { return AudioSource().Clip ? AudioSource().Clip->Length : 0; }
bool SoundVariation::IsPlaying() const { return !_isFadingOff && AudioSource().IsPlaying(); }
bool SoundVariation::IsLooping() const { return IsPlaying() && AudioSource().IsLooping; }

bool SoundVariation::CheckPlayCount() {
  if (!_playCountHelper) _playCountHelper.emplace(MaxCountPerFrame);
  return _playCountHelper->CheckPlayCount();
}

void SoundVariation::Initialize(SoundGroup& parentSoundGroup) {
  _parentSoundGroup = parentSoundGroup;
  if (MinVolume > MaxVolume) std::swap(MinVolume, MaxVolume);
  if (MinPitch > MaxPitch) std::swap(MinPitch, MaxPitch);
}

// ---- Starting

void SoundVariation::Play(const SoundOptions& options) {
  SetupVariation(options.Repeat);
  if (options.Start) {
    options.Start(AudioSource());
  } else {
    AudioSource().Play(options.Delay);
  }
}

void SoundVariation::Play(const SoundOptions& options, Engine::Vector3 position) {
  Owner().SetPosition(position);
  Play(options);
}

void SoundVariation::Play(const SoundOptions& options, const Engine::Ref<Engine::SceneObject>& follow) {
  _isFollowingTransform = true;
  _followTransform = follow;
  if (follow) Owner().SetPosition(follow->Position());
  Play(options);
}

void SoundVariation::SetupVariation(bool repeat) {
  ++_playNumber;
  Owner().SetActive(true);
  Engine::AudioSource& source = AudioSource();
  source.Volume = Engine::Random::Range(MinVolume, MaxVolume);
  source.Pitch = Engine::Random::Range(MinPitch, MaxPitch);
  source.IsLooping = repeat;
  source.IgnoresListenerPause = IgnoreTimescale;
}

// ---- While it plays

void SoundVariation::HandleFrame() {
  if (_isFollowingTransform) UpdateFollowTransform();
  if (_isFadingOff) UpdateFadeOff();
  if (!AudioSource().IsPlaying()) FinishPlaying();
}

void SoundVariation::UpdateFollowTransform() {
  if (_followTransform) {
    Owner().SetPosition(_followTransform->Position());
  } else {
    _isFollowingTransform = false;
    AudioSource().IsLooping = false;  // otherwise nothing would stop it any more
  }
}

void SoundVariation::UpdateFadeOff() {
  float passed = IgnoreTimescale ? Engine::Time::UnscaledDelta() : Engine::Time::Delta();
  AudioSource().Volume -= passed * _fadeOffVolumeStep;
  if (AudioSource().Volume > 0) return;
  _isFadingOff = false;
  AudioSource().Stop();
}

// ---- Ending

void SoundVariation::Stop() {
  AudioSource().Stop();
  FinishPlaying();
}

void SoundVariation::FadingStop(float fadeDuration) {
  if (!IsLooping()) fadeDuration = std::min(fadeDuration, AudioLength() - AudioSource().Position);
  if (fadeDuration <= 0) {
    Stop();
    return;
  }
  _isFadingOff = true;
  _fadeOffVolumeStep = AudioSource().Volume / fadeDuration;
}

void SoundVariation::FinishPlaying() {
  Owner().SetActive(false);
  _isFollowingTransform = false;
  _followTransform = nullptr;
  _isFadingOff = false;
  Owner().SetPosition({});
  if (_parentSoundGroup) _parentSoundGroup->Recycle(*this);
}

}  // namespace Morvent
