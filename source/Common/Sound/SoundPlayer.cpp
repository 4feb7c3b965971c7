/*
 * Plays sounds on request and, for SoundPlayer, also by itself after it is enabled. Each of its
 * play functions stores the new handle in `_lastSound`, the one sound that StopSound can reach.
 * HandleEnable just marks the default sound as due; HandleFrame counts the delay and plays it.
 * ViewModelSoundPlayer looks up its player once, at creation, and stays silent if there was none.
 */
#include "source/Common/Sound/SoundPlayer.h"

#include "engine/core/Time.h"
#include "framework/Locator/ServiceFactory.h"
#include "source/Common/Sound/DoctorAudioPlayerFacade.h"

namespace Quib {

using Glidan::ServiceFactory;

DESCRIBE(SoundPlayer, Engine::Component, DefaultSound, PlayOnEnable, PlayOnFirstEnable, Delay, FadeOnDisable, PlaySound,
         Play2DSound, PlaySoundLoop, StopAndPlay, StopAndPlayLoop, StopSound);
DESCRIBE(ViewModelSoundPlayer, Engine::Component, _onShowSound, _onHideSound, OnShowViewModel, OnHideViewModel);

// ---- On request

IAudioPlayerFacade& SoundPlayer::AudioPlayer() {
  ServiceFactory& services = ServiceFactory::Instance();
  // The optional lookup comes first, and the framework's own player is resolved only if that finds
  // nothing. The result is cached for later calls.
  if (!_cachedAudioPlayer) _cachedAudioPlayer = services.Resolve<IAudioPlayerFacade>(true);
  if (!_cachedAudioPlayer) _cachedAudioPlayer = services.Resolve<DoctorAudioPlayerFacade>();
  return *_cachedAudioPlayer;
}

void SoundPlayer::PlaySound(const std::string& groupName) {
  _lastSound = AudioPlayer().Play3D(groupName, Owner(), false);
}
void SoundPlayer::Play2DSound(const std::string& groupName) { _lastSound = AudioPlayer().Play2D(groupName, false); }
void SoundPlayer::PlaySoundLoop(const std::string& groupName) {
  _lastSound = AudioPlayer().Play3D(groupName, Owner(), true);
}

void SoundPlayer::StopAndPlay(const std::string& groupName) {
  // Must come first: PlaySound overwrites `_lastSound`, and the old sound could then no longer be
  // stopped from here.
  StopSound();
  PlaySound(groupName);
}
void SoundPlayer::StopAndPlayLoop(const std::string& groupName) {
  StopSound();
  PlaySoundLoop(groupName);
}
void SoundPlayer::StopSound() {
  if (_lastSound) _lastSound->Stop();
}

// ---- Automatically

void SoundPlayer::HandleEnable() {
  // Reads and clears the flag in one step, so a silent first enable also uses it up. With
  // PlayOnEnable alone, the first enable plays nothing and the second one plays.
  const bool isFirst = std::exchange(_firstEnable, false);
  if (!DefaultSound.empty() && PlayOnEnable && (!isFirst || PlayOnFirstEnable)) _playSound = true;
}

void SoundPlayer::HandleFrame() {
  if (!_playSound) return;
  _currentTime += Engine::Time::Delta();
  // The time must exceed the delay: with 0.5 and frames of 0.25 seconds, the sound starts in the
  // third frame.
  if (_currentTime <= Delay) return;
  _playSound = false;
  _currentTime = 0;
  PlaySound(DefaultSound);
}

void SoundPlayer::HandleDisable() {
  if (FadeOnDisable) StopSound();
}

// ---- View models

void ViewModelSoundPlayer::HandleCreation() {
  _audioFacade = ServiceFactory::Instance().Resolve<IAudioPlayerFacade>(true);
}

void ViewModelSoundPlayer::Play(const std::string& groupName) {
  if (_audioFacade && !groupName.empty()) _audioFacade->Play2D(groupName, false);
}
void ViewModelSoundPlayer::OnShowViewModel() { Play(_onShowSound); }
void ViewModelSoundPlayer::OnHideViewModel() { Play(_onHideSound); }

}  // namespace Quib
