/*
 * Starts the audio sources and fades the mixer's music and ambience to the set volumes when
 * enabled; without a mixer the sources still play, but nothing is faded.
 */
#include "source/Features/GiftGrab/Table/GiftGrabSoundManager.h"

#include "source/Common/Sound/AudioMixerController.h"

namespace Quib {

DESCRIBE(GiftGrabSoundManager, Engine::Component, _fadeTime, _musicVolume, _ambiencesVolume, _audioSources);

void GiftGrabSoundManager::HandleCreation() {
  // A second manager destroys its own owner, so Instance stays as it was.
  if (Instance) return Engine::Destroy(Owner());
  Instance = *this;
}

void GiftGrabSoundManager::HandleEnable() {
  for (const auto& source : _audioSources) {
    if (source) source->Play();
  }
  Fade(_musicVolume, _ambiencesVolume);
}

// The sources go on playing after the fade, so a caller who wants them ended calls StopAudios once
// FadeTime is over.
void GiftGrabSoundManager::Disable() const {
  Fade(AudioMixerController::MIN_PARAMETER_VALUE, AudioMixerController::MIN_PARAMETER_VALUE);
}
void GiftGrabSoundManager::StopAudios() const {
  for (const auto& source : _audioSources) {
    if (source) source->Stop();
  }
}

void GiftGrabSoundManager::Fade(float musicVolume, float ambienceVolume) const {
  auto mixer = AudioMixerController::Instance();
  if (!mixer) return;
  mixer->FadeParameterToValue(EAudioMixerParameter::MusicVolume, musicVolume, _fadeTime);
  mixer->FadeParameterToValue(EAudioMixerParameter::AmbiencesVolume, ambienceVolume, _fadeTime);
}

}  // namespace Quib
