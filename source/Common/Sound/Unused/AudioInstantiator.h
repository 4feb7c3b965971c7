#pragma once

#include "engine/audio/Audio.h"

namespace Quib {

ENUM(EDestructiveType, DoNotSelfDestroy = 0, SelfDestroyOnTimer = 1, SelfDestroyOnStop = 2);

// Creates a new audio source for a clip at each call.
class AudioInstantiator : public Engine::Component {
 public:
  Engine::Ref<Engine::AudioClip> AudioClip;
  std::string mixer;  // the group that the source plays into
  bool PlayOnAwake = false;
  bool RemoveObjectParent = false;  // the sound has no parent and outlives this object
  EDestructiveType SelfDestroyOption = EDestructiveType::DoNotSelfDestroy;
  float TimeToDestroy = 0;
  void InstantiateAudio();
  DESCRIBED(AudioInstantiator)
};

// Destroys its object after some game time, or when the source has played.
class SelfDestructiveAudioSource : public Engine::Component {
 public:
  Engine::Ref<Engine::AudioSource> audioSource;
  EDestructiveType DestructiveType = EDestructiveType::DoNotSelfDestroy;
  float TimeToDestroy = 0;
  void HandleCreation() override;
  void HandleFrame() override;

 private:
  bool IsOver();
  bool _startedPlaying = false;
  DESCRIBED(SelfDestructiveAudioSource)
};

}  // namespace Quib
