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
  Bytes Sound;                      // the file's content; the device decodes it
  bool Decode(const Bytes& sound);  // reads the length of a WAV file; false if it isn't one

  // The decoded samples that a device plays. A long sound that isn't preloaded starts late the first time.
  using Samples = std::vector<float>;  // one channel, at the device's rate
  const std::shared_ptr<const Samples>& LoadAudioData();
  void UnloadAudioData() { _samples = nullptr; }                                            // playing sources continue
  static inline std::shared_ptr<const Samples> (*Device)(const AudioClip& clip) = nullptr;  // null: no audio device

 private:
  std::shared_ptr<const Samples> _samples;
  DESCRIBED(AudioClip)
};

// One playback of a source. The device may lag behind after a slow frame: a sound that ended by itself is played to its
// end, a stopped one is silenced at once.
struct Playback {
  float Delay = 0;
  bool IsStopped = false;
};

// Tracks the playback position in unscaled time x pitch, whether or not a device plays it (engine/window/Speaker.cpp).
struct AudioSource : Component {
  Ref<AudioClip> Clip;
  float Volume = 1, Pitch = 1, Position = 0;
  float Direction = 0;  // 0: same volume on both sides, 1: panned by its position
  bool IsLooping = false, PlaysAtStart = false;
  bool IgnoresListenerPause = false;  // has no effect: nothing pauses the listener
  std::string OutputGroup;            // a group of the mixer; "": its default group
  void Play(float delaySeconds = 0);
  void Stop();
  // True from Play, including its delay, until the clip ends, for ever if it loops; false while disabled or inactive.
  bool IsPlaying() const;
  void Step(float seconds);
  void HandleEnable() override;
  void HandleDisable() override;

  static const std::vector<AudioSource*>& All();            // the enabled ones
  std::shared_ptr<const Playback> CurrentPlayback() const;  // null while silent

 private:
  std::shared_ptr<Playback> _playback;  // null while stopped
  DESCRIBED(AudioSource)
};

struct AudioListener : Component {
  static float PanOf(const AudioSource& source);     // -1: left, 1: right; 0 also without a listener
  static void ReadOutput(std::span<float> samples);  // the latest samples of the left channel; silence without a device
  static inline std::vector<float> Output;
  void HandleEnable() override;
  void HandleDisable() override;
  DESCRIBED(AudioListener)
};

// Volumes in decibels, one per group, set by "<group>Volume"; a snapshot adds its own values.
struct AudioMixer : DataAsset {
  std::map<std::string, std::string> Groups;  // each group with the group it feeds into; "": the listener
  std::string DefaultGroup;
  std::map<std::string, float> Decibels;
  std::map<std::string, std::map<std::string, float>> Snapshots;
  std::string Snapshot;
  float LoudnessOf(std::string group) const;  // linear; 1: unchanged
  static inline Ref<AudioMixer> Main;         // all sources sound through it
  DESCRIBED(AudioMixer)
};

}  // namespace Engine
