#include "source/Common/Sound/AudioSourceComponents.h"

#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Sound/AudioMixerController.h"
#include "source/Common/Sound/SoundMessages.h"

namespace Quib {

using Engine::AudioSource;
using Morvent::MessageRouter;

DESCRIBE(GenericSoundMessageAudioController, Engine::Component, _audioSource, _enableAudioSource,
         _expectedGenericParameter);
DESCRIBE(ChangeAudioClip, Engine::Component, _audioSource, _identifier);
DESCRIBE(AudioSourceBundleSetup, Engine::Component, _mixerGroupName, _applyToChildren);

// ---- By a word

void GenericSoundMessageAudioController::HandleEnable() {
  MessageRouter::AddListener<GenericSoundMessage>(
      Engine::Bind<&GenericSoundMessageAudioController::HandleMessage>(this));
}
void GenericSoundMessageAudioController::HandleDisable() {
  MessageRouter::RemoveListener<GenericSoundMessage>(
      Engine::Bind<&GenericSoundMessageAudioController::HandleMessage>(this));
}
void GenericSoundMessageAudioController::HandleMessage(const GenericSoundMessage& message) {
  if (message.Identifier != _expectedGenericParameter) return;
  if (_enableAudioSource) {
    _audioSource->Play();
  } else {
    _audioSource->Stop();
  }
}

void ChangeAudioClip::HandleEnable() {
  MessageRouter::AddListener<ChangeAudioClipMessage>(Engine::Bind<&ChangeAudioClip::HandleMessage>(this));
}
void ChangeAudioClip::HandleDisable() {
  MessageRouter::RemoveListener<ChangeAudioClipMessage>(Engine::Bind<&ChangeAudioClip::HandleMessage>(this));
}
void ChangeAudioClip::HandleMessage(const ChangeAudioClipMessage& message) {
  if (message.Identifier == _identifier) _audioSource->Clip = message.AudioClip;
}

// ---- The mixer

void AudioSourceBundleSetup::HandleSceneStart() {
  const auto own = Owner().Find<AudioSource>();
  if (_mixerGroupName.empty() && own) _mixerGroupName = own->OutputGroup;
  const auto controller = AudioMixerController::Instance();
  const auto mixer = controller ? controller->MainAudioMixer : Engine::Ref<Engine::AudioMixer>();
  if (!mixer || !mixer->Groups.contains(_mixerGroupName)) return;
  if (_applyToChildren) {
    for (AudioSource* source : Owner().FindAllBelow<AudioSource>(true)) source->OutputGroup = _mixerGroupName;
  } else if (own) {
    own->OutputGroup = _mixerGroupName;
  }
}

}  // namespace Quib
