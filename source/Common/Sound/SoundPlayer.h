#pragma once

#include "engine/scene/Component.h"
#include "source/Common/Sound/IAudioPlayerFacade.h"

namespace Quib {

// Plays sounds at its object, for view events, buttons and clips; one of them also by itself when it is enabled.
class SoundPlayer : public Engine::Component {
 public:
  std::string DefaultSound;
  bool PlayOnEnable = false;
  bool PlayOnFirstEnable = false;  // of no effect without PlayOnEnable
  float Delay = 0;                 // seconds from enabling on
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
  bool _playSound = false;  // the automatic one is due, also after a time of being disabled
  float _currentTime = 0;
  Engine::Ref<IAudioPlayerFacade> _cachedAudioPlayer;
  DESCRIBED(SoundPlayer)
};

// The sounds of a view model, which stands on the same object and calls both operations.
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
