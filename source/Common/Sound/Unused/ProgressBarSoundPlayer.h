#pragma once

#include "source/Common/Sound/IAudioPlayerFacade.h"
#include "source/Common/Sound/SoundGroupPlayers.h"

namespace Quib {

// Sounds while a bar grows, the higher the fuller it is, and the more rounds it has made.
class ProgressBarSoundPlayer : public BaseSoundPlayer {
 public:
  void HandleFrame() override;
  void HandleDisable() override;

 private:
  void Stop();

  Engine::Ref<Engine::UiRect> _bar;  // null: its own
  float _minPitch = 1, _maxPitch = 1, _pitchIncrement = 0;
  float _anchor = 0;  // in the last frame
  int32_t _loopCount = 0;
  std::shared_ptr<IPlayingAudio> _playing;
  DESCRIBED(ProgressBarSoundPlayer)
};

}  // namespace Quib
