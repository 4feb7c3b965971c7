#pragma once

#include "engine/audio/Audio.h"

namespace Quib {

struct ChangeAudioClipMessage;
struct GenericSoundMessage;

// Starts or stops an audio source when a message with the expected identifier is sent.
class GenericSoundMessageAudioController : public Engine::Component {
 public:
  void HandleEnable() override;
  void HandleDisable() override;

 private:
  void HandleMessage(const GenericSoundMessage& message);

  Engine::Ref<Engine::AudioSource> _audioSource;
  bool _enableAudioSource = false;  // false: stops it
  std::string _expectedGenericParameter = "PlayEndmatchMusic";
  DESCRIBED(GenericSoundMessageAudioController)
};

// Sets the clip of an audio source by a message. The sender also has to start the source.
class ChangeAudioClip : public Engine::Component {
 public:
  void HandleEnable() override;
  void HandleDisable() override;

 private:
  void HandleMessage(const ChangeAudioClipMessage& message);

  Engine::Ref<Engine::AudioSource> _audioSource;
  std::string _identifier;
  DESCRIBED(ChangeAudioClip)
};

}  // namespace Quib
