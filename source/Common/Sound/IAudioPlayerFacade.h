#pragma once

#include <memory>
#include <string>

#include "engine/scene/SceneObject.h"

namespace Quib {

// A sound that was started. All functions are safe even if no sound was started, or if it has ended.
struct IPlayingAudio {
  virtual ~IPlayingAudio() = default;
  virtual bool IsPlaying() const = 0;
  virtual bool IsLooping() const = 0;
  virtual void SetPitch(float pitch) = 0;
  virtual void Stop() = 0;
};

// Plays the game's sounds. An id is the name of a sound group. Features look up the existing object in the locator, and
// are silent without it.
struct IAudioPlayerFacade {
  virtual ~IAudioPlayerFacade() = default;
  virtual void InitializeVoiceOverConfiguration() = 0;
  virtual void Play2DAndForget(const std::string& audioId) = 0;
  virtual std::shared_ptr<IPlayingAudio> Play2D(const std::string& audioId, bool repeat) = 0;  // never null
  virtual void Play3DAndForget(const std::string& audioId, Engine::Vector3 position) = 0;
  virtual std::shared_ptr<IPlayingAudio> Play3D(const std::string& audioId, Engine::Vector3 position, bool repeat) = 0;
  virtual void Play3DAndForget(const std::string& audioId, const Engine::Ref<Engine::SceneObject>& follow) = 0;
  virtual std::shared_ptr<IPlayingAudio> Play3D(const std::string& audioId,
                                                const Engine::Ref<Engine::SceneObject>& follow, bool repeat) = 0;
  virtual void PlayVoiceOver(const std::string& eventName, const std::string& characterName) = 0;
  virtual void Stop(const std::string& audioId) = 0;
  virtual void StopAll() = 0;
};

}  // namespace Quib
