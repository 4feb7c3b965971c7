/*
 * Plays sounds for user input through the shared audio player, under a name that the base class
 * holds. A click or a selection leads to ButtonClickSoundPlayer::Play, while TapSoundPlayer
 * listens to Engine::Tapped as long as it is enabled. Both ask CanBePressed before they play.
 */
#include "source/Common/Sound/SoundGroupPlayers.h"

#include "engine/ui/Taps.h"
#include "framework/Locator/ServiceFactory.h"

namespace Quib {

DESCRIBE(BaseSoundPlayer, Engine::Component, _soundName, SetSoundGroupName, AppendSoundGroupName);
DESCRIBE(ButtonClickSoundPlayer, BaseSoundPlayer, _playerType, _inputType, _deactivatedSoundName, _stateObject);
DESCRIBE(TapSoundPlayer, BaseSoundPlayer);

Engine::Ref<IAudioPlayerFacade> BaseSoundPlayer::AudioPlayer() {
  return Glidan::ServiceFactory::Instance().Resolve<IAudioPlayerFacade>(true);
}

void BaseSoundPlayer::AppendSoundGroupName(const std::string& suffix) {
  // Keeps the name from before the first suffix, so suffixes don't pile up: "reward" with "_rare"
  // and then "_epic" becomes "reward_epic".
  if (!_defaultSoundName) _defaultSoundName = _soundName;
  _soundName = *_defaultSoundName + suffix;
}

// ---- Buttons

// An object without another click handler lets its parents handle the tap.
void ButtonClickSoundPlayer::HandleCreation() {
  // The search also finds this component, so a count of 1 means that there is no other handler.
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
  // An object without a control counts as pressable, so plain objects can have sounds too.
  return !control || control->IsInteractable();
}

void ButtonClickSoundPlayer::Play() {
  const auto player = AudioPlayer();
  if (!player || !CanBePressed(Owner())) return;
  if (_playerType == EButtonClickSoundPlayerType::Basic) return player->Play2DAndForget(_soundName);
  // The advanced type needs its state object to choose between the two names. Without one, it
  // plays nothing.
  if (_stateObject) player->Play2DAndForget(_stateObject->IsActive() ? _soundName : _deactivatedSoundName);
}

void TapSoundPlayer::HandleEnable() { Engine::Tapped().Add(Engine::Bind<&TapSoundPlayer::HandleTap>(this)); }
void TapSoundPlayer::HandleDisable() { Engine::Tapped().Remove(Engine::Bind<&TapSoundPlayer::HandleTap>(this)); }

void TapSoundPlayer::HandleTap(Engine::SceneObject& tapped) {
  const auto player = AudioPlayer();
  if (player && CanBePressed(tapped) && !tapped.Find<ButtonClickSoundPlayer>()) player->Play2DAndForget(_soundName);
}

}  // namespace Quib
