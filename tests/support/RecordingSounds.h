#pragma once

#include "source/Common/Sound/IAudioPlayerFacade.h"

namespace Quib {

// Records the sounds that would be played, each with its id and the way in which it is played: "boom with it " follows
// an object.
struct RecordingSounds : Engine::Object, IAudioPlayerFacade {
  static inline std::string Played;
  struct Playing : IPlayingAudio {
    bool IsPlaying() const override { return true; }
    bool IsLooping() const override { return true; }
    void SetPitch(float pitch) override { Played += "~" + std::to_string(int(pitch * 100 + 0.5f)) + " "; }
    void Stop() override {}
  };
  std::shared_ptr<IPlayingAudio> Play(const std::string& id, const char* how) {
    Played += id + how;
    return std::make_shared<Playing>();
  }
  using Place = Engine::Ref<Engine::SceneObject>;
  void InitializeVoiceOverConfiguration() override {}
  void Play2DAndForget(const std::string& id) override { Play(id, " "); }
  std::shared_ptr<IPlayingAudio> Play2D(const std::string& id, bool repeat) override {
    return Play(id, repeat ? " again and again " : " ");
  }
  void Play3DAndForget(const std::string& id, Engine::Vector3) override { Play(id, " there "); }
  std::shared_ptr<IPlayingAudio> Play3D(const std::string& id, Engine::Vector3, bool) override {
    return Play(id, " there ");
  }
  void Play3DAndForget(const std::string& id, const Place&) override { Play(id, " with it "); }
  std::shared_ptr<IPlayingAudio> Play3D(const std::string& id, const Place&, bool) override {
    return Play(id, " with it ");
  }
  void PlayVoiceOver(const std::string& event, const std::string& who) override { Played += who + ": " + event + " "; }
  void Stop(const std::string& id) override { Played += "no " + id + " "; }
  void StopAll() override { Played += "silence "; }
};

}  // namespace Quib
