#include "source/Common/Sound/Unused/ProgressBarSoundPlayer.h"

#include "engine/ui/UiRect.h"
#include "framework/Locator/ServiceFactory.h"

namespace Quib {

DESCRIBE(ProgressBarSoundPlayer, BaseSoundPlayer, _bar, _minPitch, _maxPitch, _pitchIncrement);

// ---- Bars

void ProgressBarSoundPlayer::HandleFrame() {
  if (!_bar) _bar = Owner().Find<Engine::UiRect>();
  const float last = std::exchange(_anchor, _bar->AnchorMax.X);
  if (_anchor > last) {
    const auto player = AudioPlayer();
    if (!_playing && player) _playing = player->Play2D(_soundName, true);
    const float fullness = std::clamp(_anchor, 0.0f, 1.0f);
    if (_playing) {
      _playing->SetPitch(_minPitch + _pitchIncrement * float(_loopCount) + (_maxPitch - _minPitch) * fullness);
    }
  } else if (last - _anchor < 0.01f) {
    Stop();
  } else if (_playing) {
    ++_loopCount;  // it begins its next round
  }
}

void ProgressBarSoundPlayer::HandleDisable() {
  _loopCount = 0;
  Stop();
}

void ProgressBarSoundPlayer::Stop() {
  const auto player = AudioPlayer();
  if (std::exchange(_playing, nullptr) && player) player->Stop(_soundName);
}

}  // namespace Quib
