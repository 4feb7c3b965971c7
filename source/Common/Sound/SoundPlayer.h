#pragma once

#include "engine/scene/Component.h"
#include "source/Common/Sound/IAudioPlayerFacade.h"

namespace Quib {

// Plays sounds at its object, for view events, buttons and clips. It can also play one automatically when it is
// enabled.
class SoundPlayer : public Engine::Component {
 public:
  std::string DefaultSound;
  bool PlayOnEnable = false;
  bool PlayOnFirstEnable = false;  // only has an effect with PlayOnEnable
  float Delay = 0;                 // seconds after it is enabled
  bool FadeOnDisable = false;      // stops the last sound

  void PlaySound(const std::string& groupName);
  void Play2DSound(const std::string& groupName);
  void PlaySoundLoop(const std::string& groupName);
  void StopAndPlay(const std::string& groupName);
  void StopAndPlayLoop(const std::string& groupName);
  void StopSound();  // the last sound

  void HandleEnable() override;
  void HandleFrame() override;
  void HandleDisable() override;

 private:
  IAudioPlayerFacade& AudioPlayer();

  std::shared_ptr<IPlayingAudio> _lastSound;
  bool _firstEnable = true;
  bool _playSound = false;  // the automatic sound is due, even if the component was disabled meanwhile
  float _currentTime = 0;
  Engine::Ref<IAudioPlayerFacade> _cachedAudioPlayer;
  DESCRIBED(SoundPlayer)
};

// Plays the sounds of a view model on the same object, which calls both functions.
class ViewModelSoundPlayer : public Engine::Component {
 public:
  void OnShowViewModel();
  void OnHideViewModel();
  void HandleCreation() override;

 private:
  void Play(const std::string& groupName);
  std::string _onShowSound, _onHideSound;
  Engine::Ref<IAudioPlayerFacade> _audioFacade;
  DESCRIBED(ViewModelSoundPlayer)
};

}  // namespace Quib
