#include "engine/ui/VideoPlayer.h"

#include <algorithm>

#include "engine/core/Frame.h"

namespace Engine {

DESCRIBE(VideoPlayer, Component, Url, Aspect, RenderMode, IsLooping, PlaysWhenPrepared, IsMuted, Volume, Target,
         Prepare, Play, Pause, Stop);

void VideoPlayer::Prepare() {
  _state = State::Preparing;
  _prepareFrame = Engine::Time::Frame();
}

void VideoPlayer::Play() {
  if (_state == State::Playing) return;
  if (_state == State::Ready) return Run();
  if (_state == State::Idle) Prepare();
  _playsNext = true;
}

void VideoPlayer::Pause() {
  if (_state == State::Playing) _state = State::Ready;
  _playsNext = false;
}

void VideoPlayer::Stop() {
  _state = State::Idle;
  _playsNext = false;
  Time = Length = 0;
}

void VideoPlayer::Finish() {
  if (SimulatedLength < 0) {
    Stop();
    Failed.Raise("The video " + Url + " can't be played.");
    return;
  }
  _state = State::Ready;
  Length = SimulatedLength;
  const bool playsNow = std::exchange(_playsNext, false) || PlaysWhenPrepared;
  Prepared.Raise();
  if (playsNow && _state == State::Ready) Run();
}

void VideoPlayer::Run() {
  if (Time >= Length) Time = 0;
  _state = State::Playing;
  Started.Raise();
}

void VideoPlayer::Step(double seconds) {
  if (_state == State::Preparing && Engine::Time::Frame() > _prepareFrame) return Finish();
  if (_state != State::Playing) return;
  constexpr double tolerance = 1e-4;  // absorbs the rounding errors of summed frame times
  Time += seconds;
  while (_state == State::Playing && Time >= Length - tolerance) {
    if (IsLooping && Length > tolerance) {
      Time = std::max(Time - Length, 0.0);
    } else {
      Time = Length;
      _state = State::Ready;
    }
    EndReached.Raise();
  }
}

static std::vector<VideoPlayer*> _players;  // the active ones
static const FrameStep _step(
    FrameStep::When::Animate,
    [] {
      for (VideoPlayer* player : std::vector(_players)) {
        if (!player->IsActiveAndEnabled()) continue;
        FrameClock::Guard([&] { return "The video of " + player->Owner().Name + " failed"; },
                          [&] { player->Step(Engine::Time::UnscaledDelta()); });
      }
    },
    2);

void VideoPlayer::HandleEnable() { _players.push_back(this); }
void VideoPlayer::HandleDisable() {
  std::erase(_players, this);
  Stop();
}

}  // namespace Engine
