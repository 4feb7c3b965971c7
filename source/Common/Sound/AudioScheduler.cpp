#include "source/Common/Sound/AudioScheduler.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "framework/Frames/EventProxy.h"
#include "framework/Locator/ServiceFactory.h"

namespace Quib {

using Flags = AudioSchedulerFlags;

AudioScheduler::AudioScheduler(std::unique_ptr<IAudioPlayerFacade> player, float startDelay)
    : _player(std::move(player)) {
  if (Morvent::EventProxy::InstanceExists()) Morvent::EventProxy::StartCoroutine(Run(startDelay));
}

void AudioScheduler::Play(const std::string& audioId, AudioSchedulerFlags flags,
                          const AudioSchedulerParameters& parameters) {
  Audio& known = _schedule[audioId];
  if (!known) known = std::make_shared<SchedulerAudio>(SchedulerAudio{audioId});
  const Audio audio = known;
  audio->Flags = flags;
  audio->Parameters = parameters;

  if (audio->Has(Flags::Stop)) {
    if (audio == _playingScheduled) StopCurrentAudio();
    Dequeue(audio);
  } else if (audio->Has(Flags::Cancel)) {
    Dequeue(audio);
  } else if (audio->Has(Flags::Interrupt) &&
             (!_playingScheduled || _playingScheduled->Parameters.Priority < parameters.Priority)) {
    Start(audio);
  } else if (audio->Has(Flags::Queue | Flags::Play)) {
    Enqueue(audio, parameters.StartDelay);
  } else if (audio->Has(Flags::Play)) {
    PlayNow(*audio);
  }
}

// ---- Turns

Engine::Routine AudioScheduler::Run(float startDelay) {
  co_await Engine::Seconds(startDelay);
  while (!IsReplaced()) {
    StepScheduled();
    StartNextReady();
    co_await Engine::NextFrame();
  }
}

bool AudioScheduler::IsReplaced() {
  auto& services = Glidan::ServiceFactory::Instance();
  return services.HasInstance<IAudioScheduler>() &&
         services.Resolve<IAudioScheduler>(true) != Engine::Ref<IAudioScheduler>(this);
}

void AudioScheduler::StepScheduled() {
  for (const Audio& audio : _scheduled) {
    audio->Timer -= Engine::Time::Delta();
    if (audio->Timer < 0) _ready.push_back(audio);
  }
  std::erase_if(_scheduled, [](const Audio& audio) { return audio->Timer < 0; });
}

void AudioScheduler::StartNextReady() {
  if (_ready.empty() || (_playing && _playing->IsPlaying())) return;
  auto first = std::ranges::max_element(_ready, {}, [](const Audio& audio) { return audio->Parameters.Priority; });
  Audio audio = *first;
  _ready.erase(first);
  Start(audio);
}

void AudioScheduler::Enqueue(const Audio& audio, float delay) {
  std::vector<Audio>& list = delay > 0 ? _scheduled : _ready;
  if (std::ranges::find(list, audio) != list.end()) return;
  if (delay > 0) audio->Timer = delay;
  list.push_back(audio);
}

void AudioScheduler::Dequeue(const Audio& audio) {
  std::erase(_scheduled, audio);
  std::erase(_ready, audio);
}

// ---- Sound

void AudioScheduler::Start(const Audio& audio) {
  StopCurrentAudio();
  _playingScheduled = audio;
  _playing = PlayNow(*audio);
}

void AudioScheduler::StopCurrentAudio() {
  if (_playing) std::exchange(_playing, nullptr)->Stop();
  if (!_playingScheduled || !_playingScheduled->Has(Flags::Repeat)) return;
  if (_playingScheduled->Has(Flags::Stop) || _playingScheduled->Has(Flags::Cancel)) return;
  const Audio repeated = std::exchange(_playingScheduled, nullptr);
  Enqueue(repeated, repeated->Parameters.RepeatDelay);
}

std::shared_ptr<IPlayingAudio> AudioScheduler::PlayNow(const SchedulerAudio& audio) {
  if (audio.Has(Flags::Positional)) return _player->Play3D(audio.AudioId, audio.Parameters.Position, false);
  if (audio.Has(Flags::Follow)) return _player->Play3D(audio.AudioId, audio.Parameters.Follow, false);
  return _player->Play2D(audio.AudioId, false);
}

}  // namespace Quib
