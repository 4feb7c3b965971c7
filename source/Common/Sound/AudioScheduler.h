#pragma once

#include <unordered_map>
#include <vector>

#include "engine/core/Routine.h"
#include "source/Common/Sound/IAudioPlayerFacade.h"

namespace Quib {

ENUM(AudioSchedulerFlags, None = 0,
     Stop = 1,         // even while the sound plays
     Cancel = 2,       // only while the sound waits
     Queue = 4,        // with Play: when it is its turn, after its start delay
     Play = 8,         // without Queue: at once, whatever else plays
     Repeat = 16,      // when another sound begins, waits again for its repeat delay
     Interrupt = 32,   // at once, unless the previous sound has the same or a higher priority
     Positional = 64,  // at `Position`
     Follow = 128)     // with `Follow`, unless it is positional
FLAGS(AudioSchedulerFlags)

struct AudioSchedulerParameters {
  int32_t Priority = 0;  // the highest first
  float StartDelay = 0, RepeatDelay = 0;
  Engine::Vector3 Position;
  Engine::Ref<Engine::SceneObject> Follow;
  bool operator==(const AudioSchedulerParameters&) const = default;

  static AudioSchedulerParameters Default() { return {}; }
};

struct IAudioScheduler {
  virtual ~IAudioScheduler() = default;
  virtual void Play(const std::string& audioId, AudioSchedulerFlags flags,
                    const AudioSchedulerParameters& parameters) = 0;
};

// Plays sounds one after the other. Sounds that needn't wait are played at once. Register it under both its interfaces.
// If another scheduler replaces it there, it plays nothing more from its queue.
class AudioScheduler : public Engine::Object, public IAudioScheduler, public IAudioPlayerFacade {
 public:
  AudioScheduler(std::unique_ptr<IAudioPlayerFacade> player, float startDelay);  // game seconds before the queue starts

  void Play(const std::string& audioId, AudioSchedulerFlags flags, const AudioSchedulerParameters& parameters) override;

  void InitializeVoiceOverConfiguration() override { _player->InitializeVoiceOverConfiguration(); }
  void Play2DAndForget(const std::string& audioId) override { _player->Play2DAndForget(audioId); }
  std::shared_ptr<IPlayingAudio> Play2D(const std::string& audioId, bool repeat) override {
    return _player->Play2D(audioId, repeat);
  }
  void Play3DAndForget(const std::string& audioId, Engine::Vector3 position) override {
    _player->Play3DAndForget(audioId, position);
  }
  std::shared_ptr<IPlayingAudio> Play3D(const std::string& audioId, Engine::Vector3 position, bool repeat) override {
    return _player->Play3D(audioId, position, repeat);
  }
  void Play3DAndForget(const std::string& audioId, const Engine::Ref<Engine::SceneObject>& follow) override {
    _player->Play3DAndForget(audioId, follow);
  }
  std::shared_ptr<IPlayingAudio> Play3D(const std::string& audioId, const Engine::Ref<Engine::SceneObject>& follow,
                                        bool repeat) override {
    return _player->Play3D(audioId, follow, repeat);
  }
  void PlayVoiceOver(const std::string& eventName, const std::string& characterName) override {
    _player->PlayVoiceOver(eventName, characterName);
  }
  void Stop(const std::string& audioId) override { _player->Stop(audioId); }
  void StopAll() override { _player->StopAll(); }

 private:
  struct SchedulerAudio {
    std::string AudioId;
    AudioSchedulerFlags Flags = AudioSchedulerFlags::None;
    AudioSchedulerParameters Parameters = {};
    float Timer = 0;
    bool Has(AudioSchedulerFlags flags) const { return (Flags & flags) == flags; }
  };
  using Audio = std::shared_ptr<SchedulerAudio>;

  Engine::Routine Run(float startDelay);
  bool IsReplaced();
  void StepScheduled();
  void StartNextReady();

  void Enqueue(const Audio& audio, float delay);
  void Dequeue(const Audio& audio);
  void Start(const Audio& audio);
  void StopCurrentAudio();
  std::shared_ptr<IPlayingAudio> PlayNow(const SchedulerAudio& audio);

  std::unique_ptr<IAudioPlayerFacade> _player;
  std::unordered_map<std::string, Audio> _schedule;  // one for each id; never removed
  std::vector<Audio> _scheduled, _ready;             // waiting for their time, then for their turn
  Audio _playingScheduled;                           // kept after its end, until the next one starts
  std::shared_ptr<IPlayingAudio> _playing;
};

}  // namespace Quib
