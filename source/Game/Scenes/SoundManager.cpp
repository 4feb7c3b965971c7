#include "source/Game/Scenes/SoundManager.h"

#include "framework/Messaging/MessageRouter.h"
#include "source/Game/Scenes/LoadingScreenFadeOutMessage.h"
#include "source/Game/Scenes/SceneFinishedLoadMessage.h"

namespace Quib {

DESCRIBE(SoundManager, Engine::Component, _bgmSource, _ambienceSoundsTransform);

using Morvent::MessageRouter;

// The next scene is loaded before the last one is removed, and takes over with its own music.
void SoundManager::HandleCreation() {
  if (_instance && _instance->Owner().GetScene() == Owner().GetScene()) return Engine::Destroy(Owner());
  _instance = this;
}

void SoundManager::HandleSceneStart() {
  if (_bgmSource) _defaultAudioClip = _bgmSource->Clip;
  MessageRouter::AddListener<SceneFinishedLoadMessage>(Engine::Bind<&SoundManager::HandleSceneLoaded>(this));
}

// After the start of the game the loading screen still covers the scene for a while, so the sounds wait for its end.
void SoundManager::HandleSceneLoaded(const SceneFinishedLoadMessage& message) {
  if (message.OldState != GameState::GameLoading) return PlayDefaultSounds();
  MessageRouter::AddListener<LoadingScreenFadeOutMessage>(Engine::Bind<&SoundManager::HandleFadeOut>(this));
}
void SoundManager::HandleFadeOut(const LoadingScreenFadeOutMessage&) {
  MessageRouter::RemoveListener<LoadingScreenFadeOutMessage>(Engine::Bind<&SoundManager::HandleFadeOut>(this));
  PlayDefaultSounds();
}

void SoundManager::PlayDefaultSounds() {
  const bool isSkipped = std::exchange(_skipPlayBgm, false);
  if (_bgmSource && !isSkipped && !_bgmSource->IsPlaying()) _bgmSource->Play();
  if (!_ambienceSoundsTransform) return;
  for (auto* ambience : _ambienceSoundsTransform->FindAllBelow<Engine::AudioSource>()) ambience->Play();
}

void SoundManager::PlaySound(Engine::NameId sound) {
  for (auto* source : Owner().FindAllBelow<Engine::AudioSource>()) {
    if (Engine::NameId(source->Owner().Name) == sound) return source->Play();
  }
}

void SoundManager::PlayBgm(const Engine::Ref<Engine::AudioClip>& audioClip) {
  if (!audioClip || !_bgmSource) return;
  _bgmSource->Clip = audioClip;
  _bgmSource->Play();
}

}  // namespace Quib
