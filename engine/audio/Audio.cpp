#include "engine/audio/Audio.h"

#include <algorithm>
#include <cmath>
#include <string_view>

#include "engine/assets/Store.h"
#include "engine/core/Frame.h"

namespace Engine {

DESCRIBE(AudioClip, DataAsset, Length);
DESCRIBE(AudioSource, Component, Clip, Volume, Pitch, IsLooping, IgnoresListenerPause, PlaysAtStart, OutputGroup,
         Direction);
DESCRIBE(AudioListener, Component);
DESCRIBE(AudioMixer, DataAsset, Groups, DefaultGroup, Decibels, Snapshots, Snapshot);

static const AssetMaker _sounds({".wav"}, [](const Bytes& data, const std::string&) -> Owned<DataAsset> {
  auto clip = MakeOwned<AudioClip>();
  if (!clip->Decode(data)) return nullptr;
  return clip;
});

// ---- Clips

static uint64_t LittleEndian(std::string_view data, size_t at, int count) {
  uint64_t number = 0;
  for (int i = count; i-- > 0;) number = number << 8 | uint8_t(data[at + size_t(i)]);
  return number;
}

static float WavLength(std::string_view data) {
  uint64_t bytesPerSecond = 0;
  for (size_t at = 12; at + 8 <= data.size();) {
    uint64_t size = LittleEndian(data, at + 4, 4);
    std::string_view kind = data.substr(at, 4);
    if (kind == "fmt " && at + 20 <= data.size()) bytesPerSecond = LittleEndian(data, at + 16, 4);
    if (kind == "data") return bytesPerSecond ? float(double(size) / double(bytesPerSecond)) : 0;
    at += 8 + size + size % 2;
  }
  return 0;
}

bool AudioClip::Decode(const Bytes& sound) {
  const std::string_view data(reinterpret_cast<const char*>(sound.data()), sound.size());
  const float length = data.starts_with("RIFF") ? WavLength(data) : 0;
  if (length <= 0) return false;
  Length = length;
  Sound = sound;
  _samples = nullptr;
  return true;
}

const std::shared_ptr<const AudioClip::Samples>& AudioClip::LoadAudioData() {
  if (!_samples && Device) _samples = Device(*this);
  return _samples;
}

// ---- Sources

namespace {
std::vector<AudioSource*> _sources;
std::vector<AudioListener*> _listeners;
const FrameStep _step(
    FrameStep::When::Animate,
    [] {
      for (AudioSource* source : _sources) source->Step(Time::UnscaledDelta());
    },
    1);
}  // namespace

const std::vector<AudioSource*>& AudioSource::All() { return _sources; }

void AudioSource::HandleEnable() {
  _sources.push_back(this);
  if (PlaysAtStart) Play();
}

void AudioSource::HandleDisable() {
  std::erase(_sources, this);
  Stop();
}

void AudioSource::Play(float delaySeconds) {
  Stop();
  if (Clip && IsActiveAndEnabled()) _playback = std::make_shared<Playback>(std::max(delaySeconds, 0.0f));
}

void AudioSource::Stop() {
  if (_playback) std::exchange(_playback, nullptr)->IsStopped = true;
  Position = 0;
}

bool AudioSource::IsPlaying() const { return _playback && IsActiveAndEnabled(); }

std::shared_ptr<const Playback> AudioSource::CurrentPlayback() const {
  return IsPlaying() && Clip && _playback->Delay <= 0 ? _playback : nullptr;
}

void AudioSource::Step(float seconds) {
  if (!_playback) return;
  if (_playback->Delay > 0) {  // starts in the next frame: otherwise a short sound could end within this frame, unheard
    _playback->Delay -= seconds;
    return;
  }
  if (!Clip) return Stop();
  Position += seconds * std::abs(Pitch);
  constexpr float tolerance = 1e-4f;  // absorbs the rounding errors of summed frame times
  if (Position < Clip->Length - tolerance) return;
  if (IsLooping && Clip->Length > 0) {
    Position = std::fmod(Position, Clip->Length);
  } else {
    _playback = nullptr;
    Position = 0;
  }
}

// ---- The listener

void AudioListener::HandleEnable() { _listeners.push_back(this); }
void AudioListener::HandleDisable() { std::erase(_listeners, this); }

float AudioListener::PanOf(const AudioSource& source) {
  if (_listeners.empty()) return 0;
  const Vector3 place = _listeners.front()->Owner().ToLocal(source.Owner().Position());
  const float distance = std::hypot(place.X, place.Z);
  return distance > 0 ? source.Direction * place.X / distance : 0;
}

void AudioListener::ReadOutput(std::span<float> samples) {
  const size_t count = std::min(samples.size(), Output.size());
  std::ranges::fill(std::ranges::copy(std::span(Output).last(count), samples.begin()).out, samples.end(), 0.0f);
}

// ---- The mixer

float AudioMixer::LoudnessOf(std::string group) const {
  static const std::map<std::string, float> nothing;
  const auto snapshot = Snapshots.find(Snapshot);
  const auto& added = snapshot != Snapshots.end() ? snapshot->second : nothing;
  const auto level = [](const std::map<std::string, float>& levels, const std::string& name) {
    const auto found = levels.find(name);
    return found != levels.end() ? found->second : 0;
  };
  float decibels = 0;
  if (group.empty()) group = DefaultGroup;
  while (!group.empty()) {
    decibels += level(Decibels, group + "Volume") + level(added, group);
    const auto next = Groups.find(group);
    group = next != Groups.end() ? next->second : "";
  }
  return decibels <= -80 ? 0 : std::pow(10.0f, decibels / 20);
}

}  // namespace Engine
