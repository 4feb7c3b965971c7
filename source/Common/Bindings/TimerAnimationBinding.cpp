/*
 * Counts down to authored moments and fires an animator trigger at each. SetValue stores the time
 * left and StartTimer refills the working list; each timer call then plays from the back of that
 * list and sets the delay to the next entry. The entries must therefore be sorted by rising
 * TimeToPlayInSeconds.
 */
#include "source/Common/Bindings/TimerAnimationBinding.h"

#include <algorithm>

#include "engine/animation/Animator.h"
#include "source/Common/Util/TimedExecution.h"

namespace Quib {

DESCRIBE(TimerAnimationParam, void, TimeToPlayInSeconds, AnimatorParameter);
DESCRIBE(TimerAnimationBinding, Binding, _playOnlyOneClipPerTime, _animator, _timerAnimationParams);

void TimerAnimationBinding::HandleSceneStart() {
  if (!_animator) _animator = Owner().Find<Engine::Animator>();
  _timedExecution = TimedExecution::Create(Engine::Bind<&TimerAnimationBinding::OnTimerUpdated>(this));
  if (_time > 0) StartTimer();  // its value came first
  Binding::HandleSceneStart();
}

void TimerAnimationBinding::HandleDestruction() {
  TimedExecution::Clear(_timedExecution);
  Binding::HandleDestruction();
}

void TimerAnimationBinding::SetValue(const Engine::Any& value) {
  const auto left = float(value.ToNumber());
  // Zero or less is ignored and does not stop a countdown that is already running.
  if (left <= 0) return;
  _time = left;
  _elapsedTime = 0;
  StartTimer();
}

void TimerAnimationBinding::StartTimer() {
  if (!_timedExecution) return;  // not yet, or no longer
  if (_animator) _animator->SetEnabled(true);
  ResetPlayedClips();
  _timedExecution->Start();
  SetLastAnimationDelay();
}

void TimerAnimationBinding::SetLastAnimationDelay() {
  if (_timerAnimationParamsList.empty()) return _timedExecution->Stop();
  // With 10 seconds left and entries at 2 and 5, the first delay is 10 - 5 - 0 = 5, the next 10 -
  // 2 - 5 = 3.
  const float delay = _time - _timerAnimationParamsList.back().TimeToPlayInSeconds - _elapsedTime;
  _timedExecution->SetDelay(std::max(delay, 0.0f));
}

void TimerAnimationBinding::OnTimerUpdated(float elapsed) {
  while (!_timerAnimationParamsList.empty()) {
    // Copied, because pop_back destroys the entry.
    const std::string trigger = _timerAnimationParamsList.back().AnimatorParameter;
    _timerAnimationParamsList.pop_back();
    if (_animator) _animator->SetTrigger(trigger);
    if (_playOnlyOneClipPerTime) break;
  }
  _elapsedTime += elapsed;
  SetLastAnimationDelay();
}

}  // namespace Quib
