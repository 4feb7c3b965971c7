#include "engine/audio/Audio.h"

#include <algorithm>
#include <cmath>
#include <string_view>

#include "engine/assets/Store.h"
#include "engine/core/Frame.h"

namespace Engine {

DESCRIBE(AudioClip, DataAsset, Length);
DESCRIBE(AudioSource, Component, Clip, Volume, Pitch, IsLooping, IgnoresListenerPause, PlaysAtStart, OutputGroup);
DESCRIBE(AudioListener, Component);
DESCRIBE(AudioMixer, DataAsset, Decibels, Snapshots, Groups, Snapshot);

static const AssetMaker _sounds({".wav", ".ogg", ".mp3"},
                                [](const Bytes& data, const std::string&) -> Owned<DataAsset> {
                                  auto clip = MakeOwned<AudioClip>();
                                  if (!clip->Decode(data)) return nullptr;
                                  return clip;
                                });

// ---- Lengths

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

// The last page tells how many samples there were, the first how many make a second.
static float OggLength(std::string_view data) {
  size_t start = data.find("\x01vorbis");
  size_t last = data.rfind("OggS");
  if (start == std::string_view::npos || start + 16 > data.size() || last + 14 > data.size()) return 0;
  uint64_t rate = LittleEndian(data, start + 12, 4);
  return rate ? float(double(LittleEndian(data, last + 6, 8)) / double(rate)) : 0;
}

// Frame by frame: their headers tell bit rate, sample rate and so their size.
static float Mp3Length(std::string_view data) {
  static constexpr int kilobits[2][16] = {{0, 32, 40, 48, 56, 64, 80, 96, 112, 128, 160, 192, 224, 256, 320, 0},
                                          {0, 8, 16, 24, 32, 40, 48, 56, 64, 80, 96, 112, 128, 144, 160, 0}};
  static constexpr int rates[] = {44100, 48000, 32000, 0};
  size_t at = 0;
  if (data.starts_with("ID3") && data.size() > 10) {
    at = 10 + (size_t(data[6] & 0x7F) << 21 | size_t(data[7] & 0x7F) << 14 | size_t(data[8] & 0x7F) << 7 |
               size_t(data[9] & 0x7F));
  }
  double seconds = 0;
  while (at + 4 <= data.size()) {
    auto byte = [&](size_t i) { return uint8_t(data[at + i]); };
    bool isFrame = byte(0) == 0xFF && (byte(1) & 0xE6) == 0xE2;  // layer 3 of any version
    int version = byte(1) >> 3 & 3;                              // 3: 1, 2: 2, 0: 2.5
    int rate = rates[byte(2) >> 2 & 3] / (version == 3 ? 1 : version == 2 ? 2 : 4);
    int bits = kilobits[version == 3 ? 0 : 1][byte(2) >> 4] * 1000;
    if (!isFrame || version == 1 || rate == 0 || bits == 0) {
      if (seconds > 0) break;  // what follows the sound
      ++at;
      continue;
    }
    int samples = version == 3 ? 1152 : 576;
    seconds += double(samples) / rate;
    at += size_t(samples / 8 * bits / rate + (byte(2) >> 1 & 1));
  }
  return float(seconds);
}

bool AudioClip::Decode(const Bytes& sound) {
  std::string_view data(reinterpret_cast<const char*>(sound.data()), sound.size());
  float length = data.starts_with("RIFF")   ? WavLength(data)
                 : data.starts_with("OggS") ? OggLength(data)
                                            : Mp3Length(data);
  if (length <= 0) return false;
  Length = length;
  return true;
}

// ---- Sources

namespace {
std::vector<AudioSource*> _sources;
const FrameStep _step(
    FrameStep::When::Animate,
    [] {
      for (AudioSource* source : _sources) source->Step(Time::UnscaledDelta());
    },
    1);
}  // namespace

void AudioSource::HandleEnable() {
  _sources.push_back(this);
  if (PlaysAtStart) Play();
}

void AudioSource::HandleDisable() {
  std::erase(_sources, this);
  Stop();
}

void AudioSource::Play(float delaySeconds) {
  _isPlaying = Clip && IsActiveAndEnabled();
  _delay = std::max(delaySeconds, 0.0f);
  Position = 0;
}

void AudioSource::Stop() {
  _isPlaying = false;
  Position = 0;
}

bool AudioSource::IsPlaying() const { return _isPlaying && IsActiveAndEnabled(); }

void AudioSource::Step(float seconds) {
  if (!_isPlaying) return;
  float waited = std::min(_delay, seconds);
  _delay -= waited;
  if (_delay > 0) return;
  if (!Clip) {
    Stop();
    return;
  }
  Position += (seconds - waited) * std::abs(Pitch);
  constexpr float tolerance = 1e-4f;  // sums of frame lengths carry rounding errors
  if (Position < Clip->Length - tolerance) return;
  if (IsLooping && Clip->Length > 0) {
    Position = std::fmod(Position, Clip->Length);
  } else {
    Stop();
  }
}

}  // namespace Engine
