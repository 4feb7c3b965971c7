#pragma once

#include "engine/audio/Audio.h"

namespace Quib {

struct ChangeAudioClipMessage;
struct GenericSoundMessage;

// Starts or stops a source when somebody raises its word.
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

// Gives a source the clip that was chosen for it. Whoever has chosen it also starts it.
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
