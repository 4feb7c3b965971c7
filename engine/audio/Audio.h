#pragma once

#include "engine/assets/DataAsset.h"
#include "engine/scene/Component.h"

namespace Engine {

// no sound here, but its clock: unscaled time x pitch
struct AudioClip : DataAsset {
  float Length = 1;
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
};
struct AudioListener : Component {
  std::vector<float> Samples(int32_t count) const;
};  // zeros
struct AudioMixer : DataAsset {
  std::map<std::string, float> Decibels;
  std::vector<std::string> Snapshots, Groups;
  std::string Snapshot;
};  // values

}  // namespace Engine
