#include "framework/Sound/Unused/MusicTrack.h"

#include <algorithm>

#include "engine/core/Time.h"

namespace Morvent {

DESCRIBE(MusicTrack, Engine::Component, DisableAfterFinished, DestroyAfterFading, Persistent, IgnoreListenerPause,
         Priority);

static constexpr int32_t _framesOfSilence = 3;  // a source silent for so many frames has really ended

std::vector<Engine::Ref<MusicTrack>> MusicTrack::CurrentTracks;

// ---- The list

Engine::Ref<MusicTrack> MusicTrack::CurrentTrack() {
  Engine::Ref<MusicTrack> current;
  for (const auto& track : CurrentTracks) {
    if (track && (!current || track->Priority >= current->Priority)) current = track;
  }
  return current;
}

void MusicTrack::HandleEnable() {
  Engine::Ref<MusicTrack> current = CurrentTrack();
  if (current && PlaysSameClip(*current)) {
    _audioSource->Stop();
    Engine::Destroy(Owner());
    return;
  }
  _framesWithoutPlaying = 0;
  CurrentTracks.push_back(this);
}

void MusicTrack::HandleDisable() { std::erase(CurrentTracks, Engine::Ref<MusicTrack>(this)); }

bool MusicTrack::PlaysSameClip(const MusicTrack& other) const {
  if (!other._audioSource || !other._audioSource->Clip || !_audioSource->Clip) return false;
  return other._audioSource->Clip->Name == _audioSource->Clip->Name;
}

// ---- The sound

void MusicTrack::HandleCreation() {
  if (Persistent) {
    Owner().SetParent({});
    Engine::KeepAcrossScenes(Owner());
  }
  _audioSource = Owner().Require<Engine::AudioSource>();
  _defaultVolume = _audioSource->Volume;
  SetFadeVolume(CurrentTrack() ? 0 : 1);
  _audioSource->IgnoresListenerPause = IgnoreListenerPause;
}

float MusicTrack::FadeVolume() const { return _defaultVolume == 0 ? 0 : _audioSource->Volume / _defaultVolume; }
void MusicTrack::SetFadeVolume(float volume) { _audioSource->Volume = _defaultVolume * volume; }

void MusicTrack::HandleFrame() {
  Fade();
  _framesWithoutPlaying = _audioSource->IsPlaying() ? 0 : _framesWithoutPlaying + 1;
  if (_framesWithoutPlaying < _framesOfSilence) return;
  if (DestroyAfterFading) Engine::Destroy(Owner());
  if (DisableAfterFinished && !_audioSource->IsLooping) Owner().SetActive(false);
}

void MusicTrack::Fade() {
  const float target = CurrentTrack() == Engine::Ref<MusicTrack>(this) ? 1 : 0;
  const float step = Engine::Time::UnscaledDelta() * FadeSpeed;
  const float volume = std::clamp(target, FadeVolume() - step, FadeVolume() + step);
  const bool isHeard = volume > 0.0001f;
  _audioSource->SetEnabled(isHeard);
  if (isHeard) SetFadeVolume(volume);
}

}  // namespace Morvent
