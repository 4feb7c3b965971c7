#pragma once

#include "source/Common/Sound/AudioMixerController.h"

namespace Quib {

// On the home screen, fades a parameter of the mixer while at least one of these components is enabled.
class ChangeAudioMixerParameterOnActive : public Engine::Component {
 public:
  void HandleEnable() override;
  void HandleDisable() override;

 private:
  void Fade(float level);

  static int32_t enableRequests;  // enabled components, whatever their parameters
  int32_t _fadeTime = 0;          // whole seconds
  EAudioMixerParameter _parameter = EAudioMixerParameter::MusicVolume;
  float _enabledLevel = 0, _disabledLevel = 0;
  DESCRIBED(ChangeAudioMixerParameterOnActive)
};

}  // namespace Quib
