#pragma once

#include <map>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "engine/assets/DataAsset.h"
#include "engine/scene/Component.h"

namespace Engine {

struct AudioClip : DataAsset {
  float Length = 1;
  Bytes Sound;                      // as its file has it; whoever has a device decodes it
  bool Decode(const Bytes& sound);  // a WAV file: takes its length; false when it is none

  // What a device plays of it. Unless it is loaded beforehand, the first playing of a long sound begins late.
  using Samples = std::vector<float>;  // one channel, at the device's rate
  const std::shared_ptr<const Samples>& LoadAudioData();
  void UnloadAudioData() { _samples = nullptr; }                                            // what plays goes on
  static inline std::shared_ptr<const Samples> (*Device)(const AudioClip& clip) = nullptr;  // null: nothing is heard

 private:
  std::shared_ptr<const Samples> _samples;
  DESCRIBED(AudioClip)
};

// One playing of a source. A slow frame counts more time than was heard: what has ended by itself rings out, what was
// stopped falls silent.
struct Playback {
  float Delay = 0;
  bool IsStopped = false;
};

// Keeps the time of its sound, unscaled time x pitch, whether or not a device plays it (engine/window/Speaker.cpp).
struct AudioSource : Component {
  Ref<AudioClip> Clip;
  float Volume = 1, Pitch = 1, Position = 0;
  float Direction = 0;  // 0: heard on both sides alike, 1: from where it stands
  bool IsLooping = false, PlaysAtStart = false;
  bool IgnoresListenerPause = false;  // without effect: nothing pauses the listener
  std::string OutputGroup;            // of the mixer; "": its default group
  void Play(float delaySeconds = 0);
  void Stop();
  // From Play, its delay too, to the clip's end; a loop for ever; false while disabled or inactive.
  bool IsPlaying() const;
  void Step(float seconds);
  void HandleEnable() override;
  void HandleDisable() override;

  static const std::vector<AudioSource*>& All();  // that are enabled
  std::shared_ptr<const Playback> Heard() const;  // null while nothing is to be heard

 private:
  std::shared_ptr<Playback> _playback;  // null: it doesn't play
  DESCRIBED(AudioSource)
};

struct AudioListener : Component {
  static float SideOf(const AudioSource& source);    // -1: left, 1: right; 0 as well when nobody listens
  static void ReadOutput(std::span<float> samples);  // the latest heard, on the left; silence without a device
  static inline std::vector<float> Output;
  void HandleEnable() override;
  void HandleDisable() override;
  DESCRIBED(AudioListener)
};

// Levels are decibels: of each group, by "<group>Volume", and what a snapshot adds to them.
struct AudioMixer : DataAsset {
  std::map<std::string, std::string> Groups;  // and into which other one each flows; "": to the listener
  std::string DefaultGroup;
  std::map<std::string, float> Decibels;
  std::map<std::string, std::map<std::string, float>> Snapshots;
  std::string Snapshot;
  float LoudnessOf(std::string group) const;  // 1: as the sound is
  static inline Ref<AudioMixer> Main;         // all sources sound through it
  DESCRIBED(AudioMixer)
};

}  // namespace Engine
