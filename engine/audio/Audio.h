#pragma once

#include <algorithm>
#include <map>
#include <span>
#include <string>
#include <vector>

#include "engine/assets/DataAsset.h"
#include "engine/scene/Component.h"

namespace Engine {

// No sound here, but its clock: unscaled time x pitch.
struct AudioClip : DataAsset {
  float Length = 1;
  bool Decode(const Bytes& sound);  // WAV, Ogg Vorbis, MP3: takes its length; false when it is none
  DESCRIBED(AudioClip)
};

struct AudioSource : Component {
  Ref<AudioClip> Clip;
  float Volume = 1, Pitch = 1, Position = 0;
  bool IsLooping = false, IgnoresListenerPause = false, PlaysAtStart = false;
  std::string OutputGroup;
  void Play(float delaySeconds = 0);
  void Stop();
  bool IsPlaying()
      const;  // from Play, its delay too, to the clip's end; a loop for ever; false while disabled or inactive
  void Step(float seconds);
  void HandleEnable() override;
  void HandleDisable() override;

 private:
  bool _isPlaying = false;
  float _delay = 0;
  DESCRIBED(AudioSource)
};

struct AudioListener : Component {
  static void ReadOutput(std::span<float> samples) { std::ranges::fill(samples, 0.0f); }  // the latest heard: silence
  DESCRIBED(AudioListener)
};

struct AudioMixer : DataAsset {  // values
  std::map<std::string, float> Decibels;
  std::vector<std::string> Snapshots, Groups;
  std::string Snapshot;
  DESCRIBED(AudioMixer)
};

}  // namespace Engine
