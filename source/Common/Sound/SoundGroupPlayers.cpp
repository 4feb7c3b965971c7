#include "source/Common/Sound/SoundGroupPlayers.h"

#include "engine/ui/Taps.h"
#include "engine/ui/UiRect.h"
#include "framework/Locator/ServiceFactory.h"

namespace Quib {

DESCRIBE(BaseSoundPlayer, Engine::Component, _soundName, SetSoundGroupName, AppendSoundGroupName);
DESCRIBE(ButtonClickSoundPlayer, BaseSoundPlayer, _playerType, _inputType, _deactivatedSoundName, _stateObject);
DESCRIBE(TapSoundPlayer, BaseSoundPlayer);
DESCRIBE(ProgressBarSoundPlayer, BaseSoundPlayer, _bar, _minPitch, _maxPitch, _pitchIncrement);

Engine::Ref<IAudioPlayerFacade> BaseSoundPlayer::AudioPlayer() {
  return Glidan::ServiceFactory::Instance().Resolve<IAudioPlayerFacade>(true);
}

void BaseSoundPlayer::AppendSoundGroupName(const std::string& suffix) {
  if (!_defaultSoundName) _defaultSoundName = _soundName;
  _soundName = *_defaultSoundName + suffix;
}

// ---- Buttons

// A mere picture of a button leaves the tap to whatever lies around it.
void ButtonClickSoundPlayer::HandleCreation() {
  if (_inputType == ESoundPlayerInputType::OnClick && Owner().FindAll<Engine::IClickHandler>().size() == 1) {
    SetEnabled(false);
  }
}

void ButtonClickSoundPlayer::HandleClick(Engine::PointerEvent&) {
  if (_inputType == ESoundPlayerInputType::OnClick) Play();
}
void ButtonClickSoundPlayer::HandleSelect(Engine::PointerEvent&) {
  if (_inputType == ESoundPlayerInputType::OnSelect) Play();
}

static bool CanBePressed(const Engine::SceneObject& object) {
  const auto control = object.Find<Engine::Control>();
  return !control || control->IsInteractable();
}

void ButtonClickSoundPlayer::Play() {
  const auto player = AudioPlayer();
  if (!player || !CanBePressed(Owner())) return;
  if (_playerType == EButtonClickSoundPlayerType::Basic) return player->Play2DAndForget(_soundName);
  if (_stateObject) player->Play2DAndForget(_stateObject->IsActive() ? _soundName : _deactivatedSoundName);
}

void TapSoundPlayer::HandleEnable() { Engine::Tapped().Add(Engine::Bind<&TapSoundPlayer::HandleTap>(this)); }
void TapSoundPlayer::HandleDisable() { Engine::Tapped().Remove(Engine::Bind<&TapSoundPlayer::HandleTap>(this)); }

void TapSoundPlayer::HandleTap(Engine::SceneObject& tapped) {
  const auto player = AudioPlayer();
  if (player && CanBePressed(tapped) && !tapped.Find<ButtonClickSoundPlayer>()) player->Play2DAndForget(_soundName);
}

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
