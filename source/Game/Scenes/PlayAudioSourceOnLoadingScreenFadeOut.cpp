#include "source/Game/Scenes/PlayAudioSourceOnLoadingScreenFadeOut.h"

#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Sound/AudioMixerController.h"
#include "source/Game/Scenes/LoadingScreenFadeOutMessage.h"

namespace Quib {

using Message = LoadingScreenFadeOutStartMessage;

DESCRIBE(PlayAudioSourceOnLoadingScreenFadeOut, Engine::Component, _audioSource, _volume);

void PlayAudioSourceOnLoadingScreenFadeOut::HandleEnable() {
  _audioSource->Stop();
  Morvent::MessageRouter::AddListener<Message>(
      Engine::Bind<&PlayAudioSourceOnLoadingScreenFadeOut::HandleFadeOut>(this));
}
void PlayAudioSourceOnLoadingScreenFadeOut::HandleDisable() {
  Morvent::MessageRouter::RemoveListener<Message>(
      Engine::Bind<&PlayAudioSourceOnLoadingScreenFadeOut::HandleFadeOut>(this));
}

void PlayAudioSourceOnLoadingScreenFadeOut::HandleFadeOut(const Message&) {
  if (auto mixer = AudioMixerController::Instance()) {
    mixer->SetParameterValue(EAudioMixerParameter::MusicVolume, _volume, true);
    mixer->SetParameterValue(EAudioMixerParameter::AmbiencesVolume, _volume, true);
  }
  _audioSource->Play();
}

}  // namespace Quib
