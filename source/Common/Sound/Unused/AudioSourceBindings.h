#pragma once

#include "source/Common/ViewModels/Binding.h"

namespace Quib {

// The pitch of the dispatcher on its object.
class SoundPitchBinding : public Binding {
 public:
  void SetValue(const Engine::Any& value) override;
  DESCRIBED(SoundPitchBinding)
};

// Speaks the line that a text names, once it has stayed the same for a moment.
class PlayAudioSourceFormatBinding : public Binding {
 public:
  void SetValue(const Engine::Any& value) override;

  float Delay = 0.1f;  // seconds
  std::string AudioSourceNameFormat = "{0}_vo_boss";

 private:
  Engine::Routine PlayAudio();

  std::string _lastValue;
  Engine::RoutineHandle _delayed;
  DESCRIBED(PlayAudioSourceFormatBinding)
};

}  // namespace Quib
