/*
 * Lets messages drive an audio source: one component starts or stops it, the other swaps its clip.
 * Both listen just while they are enabled, since HandleEnable adds the listener and HandleDisable
 * removes it, and both ignore messages whose identifier differs from their own.
 */
#include "source/Common/Sound/AudioSourceComponents.h"

#include "framework/Messaging/MessageRouter.h"
#include "source/Common/Sound/SoundMessages.h"

namespace Quib {

using Morvent::MessageRouter;

DESCRIBE(GenericSoundMessageAudioController, Engine::Component, _audioSource, _enableAudioSource,
         _expectedGenericParameter);
DESCRIBE(ChangeAudioClip, Engine::Component, _audioSource, _identifier);

void GenericSoundMessageAudioController::HandleEnable() {
  MessageRouter::AddListener<GenericSoundMessage>(
      Engine::Bind<&GenericSoundMessageAudioController::HandleMessage>(this));
}
void GenericSoundMessageAudioController::HandleDisable() {
  MessageRouter::RemoveListener<GenericSoundMessage>(
      Engine::Bind<&GenericSoundMessageAudioController::HandleMessage>(this));
}
void GenericSoundMessageAudioController::HandleMessage(const GenericSoundMessage& message) {
  // The message doesn't say whether to start or stop. `_enableAudioSource` decides that, so one
  // identifier can start one source and stop another if two components expect it.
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

}  // namespace Quib
