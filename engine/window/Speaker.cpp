#include "engine/window/Speaker.h"

#include <SDL.h>

#include <algorithm>
#include <cmath>
#include <memory>
#include <vector>

#include "engine/Application.h"
#include "engine/audio/Audio.h"
#include "engine/core/Log.h"

namespace Engine {

namespace {

using Samples = AudioClip::Samples;

struct Loudness {
  float Left = 0, Right = 0;
  bool operator==(const Loudness&) const = default;
};

struct Voice {
  std::shared_ptr<const Playback> Of;
  std::shared_ptr<const Samples> Sound;
  float Pitch = 1;
  bool IsLooping = false;
  Loudness Wanted, Now = Wanted;  // `Now` reaches `Wanted` within one buffer, which avoids clicks
  double At = 0;
  bool IsOver() const { return Of->IsStopped ? Now == Loudness{} : At >= double(Sound->size()); }
};

// ---- Used by both threads: by the audio thread while it requests samples, by the game's while it holds the device
// lock

struct Mix {
  std::vector<Voice> Voices;
  float Gain = 1;  // reduced for a while after the sum was too loud
  std::vector<float> Latest;
};
Mix _mix;

void Add(Voice& voice, float* out, int count) {
  const Samples& sound = *voice.Sound;
  const Loudness step = {(voice.Wanted.Left - voice.Now.Left) / float(count),
                         (voice.Wanted.Right - voice.Now.Right) / float(count)};
  for (int i = 0; i < count; ++i, voice.At += voice.Pitch) {
    if (voice.IsLooping) voice.At = std::fmod(voice.At, double(sound.size()));
    const size_t place = size_t(voice.At);
    if (place >= sound.size()) break;
    const float next = sound[place + 1 < sound.size() ? place + 1 : voice.IsLooping ? 0 : place];
    float sample = std::lerp(sound[place], next, float(voice.At - double(place)));
    // Sounds are decoded as if they were looping, so the last samples of one that ends are faded out to avoid a click.
    if (!voice.IsLooping) sample *= std::min(float(sound.size() - place) / 32, 1.0f);
    out[2 * i] += sample * (voice.Now.Left + step.Left * float(i));
    out[2 * i + 1] += sample * (voice.Now.Right + step.Right * float(i));
  }
  voice.Now = voice.Wanted;
}

// Lowers the volume when many loud sounds coincide, instead of clipping them.
void Limit(float* out, int count) {
  for (int i = 0; i < count; ++i, out += 2) {
    const float loudest = std::max(std::abs(out[0]), std::abs(out[1]));
    _mix.Gain = std::min(_mix.Gain + (1 - _mix.Gain) * 1e-4f, 1 / std::max(loudest, 1.0f));
    out[0] *= _mix.Gain;
    out[1] *= _mix.Gain;
  }
}

void Play(void*, Uint8* stream, int size) {
  float* out = reinterpret_cast<float*>(stream);
  const int count = size / int(2 * sizeof(float));
  std::fill(out, out + 2 * count, 0.0f);
  for (Voice& voice : _mix.Voices) Add(voice, out, count);
  Limit(out, count);
  const int first = std::max(count - int(_mix.Latest.size()), 0);
  for (int i = first; i < count; ++i) _mix.Latest[size_t(i - first)] = out[2 * i];
}

// ---- The game's thread

SDL_AudioDeviceID _device = 0;
int _rate = 0;
bool _isSilent = false;

std::shared_ptr<const Samples> Decode(const AudioClip& clip) {
  auto samples = std::make_shared<Samples>();
  SDL_AudioSpec spec;
  Uint8* data = nullptr;
  Uint32 size = 0;
  if (!SDL_LoadWAV_RW(SDL_RWFromConstMem(clip.Sound.data(), int(clip.Sound.size())), 1, &spec, &data, &size)) {
    Log::Warning("'" + clip.Name + "' can't be played: " + SDL_GetError());
    return samples;
  }
  // The resampler calculates each sample from its neighbours and holds back the last ones. So it gets an extra second
  // before and after the sound, taken from the sound as if it were looping; otherwise a loop would click.
  const size_t second = size_t(SDL_AUDIO_BITSIZE(spec.format)) / 8 * spec.channels * size_t(spec.freq);
  std::vector<Uint8> sound(size > 0 ? second + size + second : 0);
  for (size_t i = 0; i < sound.size(); ++i) sound[i] = data[(i + size - second % size) % size];
  SDL_AudioStream* stream = SDL_NewAudioStream(spec.format, spec.channels, spec.freq, AUDIO_F32SYS, 1, _rate);
  if (stream && SDL_AudioStreamPut(stream, sound.data(), int(sound.size())) == 0 && SDL_AudioStreamFlush(stream) == 0) {
    Samples before(size_t(_rate), 0);
    SDL_AudioStreamGet(stream, before.data(), int(before.size() * sizeof(float)));
    samples->resize(size * size_t(_rate) / second);
    SDL_AudioStreamGet(stream, samples->data(), int(samples->size() * sizeof(float)));
  }
  SDL_FreeAudioStream(stream);
  SDL_FreeWAV(data);
  return samples;
}

Loudness LoudnessOf(const AudioSource& source) {
  if (_isSilent) return {};
  const float loud = source.Volume * (AudioMixer::Main ? AudioMixer::Main->LoudnessOf(source.OutputGroup) : 1);
  const float side = AudioListener::PanOf(source);
  return {loud * std::min(1 - side, 1.0f), loud * std::min(1 + side, 1.0f)};
}

std::vector<Voice> Wanted() {
  std::vector<Voice> voices;
  for (const AudioSource* source : AudioSource::All()) {
    auto playback = source->CurrentPlayback();
    if (!playback) continue;
    const auto& sound = source->Clip->LoadAudioData();
    if (sound->empty()) continue;
    const Loudness loud = LoudnessOf(*source);
    // A looping sound fades in, since its end blends into its beginning.
    const Loudness first = source->IsLooping ? Loudness{} : loud;
    voices.push_back({std::move(playback), sound, std::abs(source->Pitch), source->IsLooping, loud, first});
  }
  return voices;
}

// Copies the playback positions of the current voices. A voice that is no longer wanted plays to its end, or fades out
// at once if it was stopped.
void Continue(std::vector<Voice>& voices) {
  for (Voice& old : _mix.Voices) {
    const auto same = std::ranges::find(voices, old.Of, &Voice::Of);
    if (same != voices.end()) {
      same->At = old.At;
      same->Now = old.Now;
    } else if (!old.IsOver()) {
      if (old.Of->IsStopped || _isSilent) old.Wanted = {};
      voices.push_back(std::move(old));
    }
  }
  _mix.Voices.swap(voices);
}

void End() {
  if (_device) SDL_CloseAudioDevice(std::exchange(_device, 0));
  _mix = {};
  AudioClip::Device = nullptr;
  AudioListener::Output.clear();
  _isSilent = false;
}

void Listen() {
  if (!_device) return;
  if (SDL_GetAudioDeviceStatus(_device) == SDL_AUDIO_STOPPED) {
    Log::Warning("The audio device was disconnected. The game continues without sound.");
    return End();
  }
  std::vector<Voice> voices = Wanted();
  // Reserved before the lock, so that the audio thread doesn't wait for it.
  voices.reserve(voices.size() + _mix.Voices.size());
  SDL_LockAudioDevice(_device);
  Continue(voices);
  AudioListener::Output = _mix.Latest;
  SDL_UnlockAudioDevice(_device);
}

void Start(const ApplicationSettings& settings) {
  if (settings.IsHeadless || !HasDisplay()) return;
  SDL_AudioSpec wanted = {}, given;
  wanted.freq = 44100;
  wanted.format = AUDIO_F32SYS;
  wanted.channels = 2;
  wanted.samples = 1024;
  wanted.callback = Play;
  if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0) {
    _device = SDL_OpenAudioDevice(nullptr, 0, &wanted, &given, SDL_AUDIO_ALLOW_FREQUENCY_CHANGE);
  }
  if (!_device) return Log::Warning(std::string("No sound is available: ") + SDL_GetError());
  _rate = given.freq;
  AudioClip::Device = Decode;
  _mix.Latest.resize(64);
  SDL_PauseAudioDevice(_device, 0);
}

const ApplicationPart _part(ApplicationPart::Phase::Game, Start, End);
// Runs before the sources advance, since a short sound could be over after that.
const FrameStep _listening(FrameStep::When::Animate, Listen);

}  // namespace

void Speaker::SetSilent(bool isSilent) { _isSilent = isSilent; }

}  // namespace Engine
