/*
 * Implements the game's audio interface on top of the framework, for 2D sounds, sounds at a fixed
 * position and sounds bound to an object. SoundPlayer also resolves this class by its concrete
 * type, when it finds no IAudioPlayerFacade.
 */
#pragma once

#include "source/Common/Sound/IAudioPlayerFacade.h"

namespace Quib {

// Plays through the framework's sound groups. It has no voice-overs.
class DoctorAudioPlayerFacade : public Engine::Object, public IAudioPlayerFacade {
 public:
  void InitializeVoiceOverConfiguration() override {}
  void Play2DAndForget(const std::string& audioId) override;
  std::shared_ptr<IPlayingAudio> Play2D(const std::string& audioId, bool repeat) override;
  void Play3DAndForget(const std::string& audioId, Engine::Vector3 position) override;
  std::shared_ptr<IPlayingAudio> Play3D(const std::string& audioId, Engine::Vector3 position, bool repeat) override;
  void Play3DAndForget(const std::string& audioId, const Engine::Ref<Engine::SceneObject>& follow) override;
  std::shared_ptr<IPlayingAudio> Play3D(const std::string& audioId, const Engine::Ref<Engine::SceneObject>& follow,
                                        bool repeat) override;
  // Does nothing, so callers can request a voice-over without checking which implementation they
  // hold.
  void PlayVoiceOver(const std::string&, const std::string&) override {}
  void Stop(const std::string& audioId) override;
  void StopAll() override;
};

}  // namespace Quib
