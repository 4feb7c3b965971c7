#pragma once

#include <optional>

#include "engine/ui/Controls.h"
#include "source/Common/Sound/IAudioPlayerFacade.h"

namespace Quib {

// Plays one sound. Whoever knows more of it may end its name: "reward" becomes "reward_rare".
class BaseSoundPlayer : public Engine::Component {
 public:
  void SetSoundGroupName(const std::string& name) { _soundName = name; }
  void AppendSoundGroupName(const std::string& suffix);  // instead of the last suffix

 protected:
  static Engine::Ref<IAudioPlayerFacade> AudioPlayer();  // none: the game is silent

  std::string _soundName;

 private:
  std::optional<std::string> _defaultSoundName;
  DESCRIBED(BaseSoundPlayer)
};

ENUM(EButtonClickSoundPlayerType, Basic = 0, Advanced = 1);  // Advanced: two sounds, by the state of an object
ENUM(ESoundPlayerInputType, OnClick = 0, OnSelect = 1);

// The sound of a button, if it can be pressed.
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

// The sound of whatever is tapped, but for what has a ButtonClickSoundPlayer: one that is switched off means silence.
class TapSoundPlayer : public BaseSoundPlayer {
 public:
  void HandleEnable() override;
  void HandleDisable() override;

 private:
  void HandleTap(Engine::SceneObject& tapped);
  DESCRIBED(TapSoundPlayer)
};

}  // namespace Quib
