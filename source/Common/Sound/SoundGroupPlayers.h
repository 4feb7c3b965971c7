#pragma once

#include <optional>

#include "engine/ui/Controls.h"
#include "source/Common/Sound/IAudioPlayerFacade.h"

namespace Quib {

// Plays one sound. Other code can add a suffix to its name: "reward" becomes "reward_rare".
class BaseSoundPlayer : public Engine::Component {
 public:
  void SetSoundGroupName(const std::string& name) { _soundName = name; }
  void AppendSoundGroupName(const std::string& suffix);  // replaces the last suffix

 protected:
  static Engine::Ref<IAudioPlayerFacade> AudioPlayer();  // null if the game has no sound

  std::string _soundName;

 private:
  std::optional<std::string> _defaultSoundName;
  DESCRIBED(BaseSoundPlayer)
};

ENUM(EButtonClickSoundPlayerType, Basic = 0, Advanced = 1);  // Advanced: two sounds, by the state of an object
ENUM(ESoundPlayerInputType, OnClick = 0, OnSelect = 1);

// Plays the sound of a button if the button can be pressed.
class ButtonClickSoundPlayer : public BaseSoundPlayer, public Engine::IClickHandler, public Engine::ISelectHandler {
 public:
  void HandleCreation() override;
  void HandleClick(Engine::PointerEvent& event) override;
  void HandleSelect(Engine::PointerEvent& event) override;

 private:
  void Play();

  EButtonClickSoundPlayerType _playerType = EButtonClickSoundPlayerType::Basic;
  ESoundPlayerInputType _inputType = ESoundPlayerInputType::OnClick;
  std::string _deactivatedSoundName;
  Engine::Ref<Engine::SceneObject> _stateObject;
  DESCRIBED(ButtonClickSoundPlayer)
};

// Plays a sound for each tap, except on disabled controls and on objects with a ButtonClickSoundPlayer, even if that is
// disabled.
class TapSoundPlayer : public BaseSoundPlayer {
 public:
  void HandleEnable() override;
  void HandleDisable() override;

 private:
  void HandleTap(Engine::SceneObject& tapped);
  DESCRIBED(TapSoundPlayer)
};

}  // namespace Quib
