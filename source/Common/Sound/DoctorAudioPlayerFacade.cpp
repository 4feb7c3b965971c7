/*
 * Forwards each sound request to the static functions of DoctorAudio, so the facade holds no state
 * of its own. The functions that return a handle wrap the framework's PlayingSound in a
 * DoctorPlayingAudio, through which the caller can later query, repitch or stop that one sound.
 * The AndForget functions drop the framework's result, so their callers get nothing to control the
 * sound by.
 */
#include "source/Common/Sound/DoctorAudioPlayerFacade.h"

#include "framework/Sound/DoctorAudio.h"

namespace Quib {

using Morvent::DoctorAudio;

namespace {
struct DoctorPlayingAudio : IPlayingAudio {
  explicit DoctorPlayingAudio(Morvent::PlayingSound playing) : Playing(std::move(playing)) {}
  bool IsPlaying() const override { return Playing.IsPlaying(); }
  bool IsLooping() const override { return Playing.IsLooping(); }
  void SetPitch(float pitch) override {
    // There may be no source to change. The pitch is then dropped, not kept for later.
    if (auto source = Playing.AudioSource()) source->Pitch = pitch;
  }
  void Stop() override { Playing.Stop(); }
  Morvent::PlayingSound Playing;
};
}  // namespace

void DoctorAudioPlayerFacade::Play2DAndForget(const std::string& audioId) { DoctorAudio::Play2D(audioId); }
std::shared_ptr<IPlayingAudio> DoctorAudioPlayerFacade::Play2D(const std::string& audioId, bool repeat) {
  // The wrapper is created whatever the framework returns, so the result is never null. Callers
  // such as QuibSoundDispatcher::Keep use it without a check.
  return std::make_shared<DoctorPlayingAudio>(DoctorAudio::Play2D(audioId, {.Repeat = repeat}));
}

void DoctorAudioPlayerFacade::Play3DAndForget(const std::string& audioId, Engine::Vector3 position) {
  DoctorAudio::Play3D(audioId, position);
}
std::shared_ptr<IPlayingAudio> DoctorAudioPlayerFacade::Play3D(const std::string& audioId, Engine::Vector3 position,
                                                               bool repeat) {
  return std::make_shared<DoctorPlayingAudio>(DoctorAudio::Play3D(audioId, position, {.Repeat = repeat}));
}

void DoctorAudioPlayerFacade::Play3DAndForget(const std::string& audioId,
                                              const Engine::Ref<Engine::SceneObject>& follow) {
  DoctorAudio::Play3D(audioId, follow);
}
std::shared_ptr<IPlayingAudio> DoctorAudioPlayerFacade::Play3D(const std::string& audioId,
                                                               const Engine::Ref<Engine::SceneObject>& follow,
                                                               bool repeat) {
  return std::make_shared<DoctorPlayingAudio>(DoctorAudio::Play3D(audioId, follow, {.Repeat = repeat}));
}

void DoctorAudioPlayerFacade::Stop(const std::string& audioId) { DoctorAudio::Stop(audioId); }
void DoctorAudioPlayerFacade::StopAll() { DoctorAudio::StopAllSounds(); }

}  // namespace Quib
