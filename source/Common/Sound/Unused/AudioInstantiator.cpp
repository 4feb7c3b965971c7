/*
 * Creates objects that play a clip and can remove themselves afterwards. InstantiateAudio builds
 * the object and its source and, if asked to, adds a SelfDestructiveAudioSource. That component
 * checks in each frame whether its time is up or its sound has ended, then destroys the whole
 * object.
 */
#include "source/Common/Sound/Unused/AudioInstantiator.h"

#include "engine/core/Time.h"

namespace Quib {

DESCRIBE(AudioInstantiator, Engine::Component, AudioClip, mixer, PlayOnAwake, RemoveObjectParent, SelfDestroyOption,
         TimeToDestroy, InstantiateAudio);
DESCRIBE(SelfDestructiveAudioSource, Engine::Component, DestructiveType, TimeToDestroy);

void AudioInstantiator::InstantiateAudio() {
  if (!AudioClip) return;
  auto& object = Engine::SceneObject::Create("AudioSource Instance",
                                             RemoveObjectParent ? nullptr : Engine::Ref<Engine::SceneObject>(Owner()));
  auto& source = object.Add<Engine::AudioSource>();
  source.Clip = AudioClip;
  source.OutputGroup = mixer;
  if (PlayOnAwake) source.Play();
  if (SelfDestroyOption == EDestructiveType::DoNotSelfDestroy) return;
  // Added after the source is set up and perhaps started, so that its HandleCreation can find the
  // source and see it play.
  auto& end = object.Add<SelfDestructiveAudioSource>();
  end.DestructiveType = SelfDestroyOption;
  end.TimeToDestroy = TimeToDestroy;
}

// A clip shorter than a frame may have ended before the first one.
void SelfDestructiveAudioSource::HandleCreation() {
  audioSource = Owner().Find<Engine::AudioSource>();
  _startedPlaying = audioSource && (audioSource->IsPlaying() || audioSource->PlaysAtStart);
}

void SelfDestructiveAudioSource::HandleFrame() {
  if (!audioSource || !IsOver()) return;
  audioSource->Stop();
  Engine::Destroy(Owner());
}

bool SelfDestructiveAudioSource::IsOver() {
  if (DestructiveType == EDestructiveType::SelfDestroyOnTimer) {
    // Counts down in the field itself: 2 seconds at 0.5 per frame end in the fourth frame.
    TimeToDestroy -= Engine::Time::Delta();
    return TimeToDestroy <= 0;
  }
  if (DestructiveType != EDestructiveType::SelfDestroyOnStop) return false;
  if (audioSource->IsPlaying()) _startedPlaying = true;
  // Silence counts as the end only once the source has played. Otherwise, a source that starts
  // later would be destroyed before its sound.
  return _startedPlaying && !audioSource->IsPlaying();
}

}  // namespace Quib
