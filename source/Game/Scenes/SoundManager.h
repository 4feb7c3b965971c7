#pragma once

#include "engine/audio/Audio.h"
#include "engine/core/Math.h"

namespace Quib {

struct LoadingScreenFadeOutMessage;
struct SceneFinishedLoadMessage;

// The music, the ambience and the sounds of one scene. They start when the player sees the scene.
class SoundManager : public Engine::Component {
 public:
  static Engine::Ref<SoundManager> Instance() { return _instance; }  // null: the scene has no sound
  static void SkipPlayBgm() { _skipPlayBgm = true; }                 // the next scene begins without its music

  void HandleCreation() override;
  void HandleSceneStart() override;

  void PlaySound(Engine::NameId sound);  // the source below this one that has that name
  void PlayBgm(const Engine::Ref<Engine::AudioClip>& audioClip);
  void PlayDefaultBgm() { PlayBgm(_defaultAudioClip); }

 private:
  void HandleSceneLoaded(const SceneFinishedLoadMessage& message);
  void HandleFadeOut(const LoadingScreenFadeOutMessage&);
  void PlayDefaultSounds();

  static inline Engine::Ref<SoundManager> _instance;
  static inline bool _skipPlayBgm = false;

  Engine::Ref<Engine::AudioSource> _bgmSource;
  Engine::Ref<Engine::SceneObject> _ambienceSoundsTransform;  // all sources below it are the ambience
  Engine::Ref<Engine::AudioClip> _defaultAudioClip;
  DESCRIBED(SoundManager)
};

}  // namespace Quib
