#pragma once

#include <memory>
#include <string>
#include <vector>

#include "source/Common/ViewModels/Binding.h"

namespace Engine {
struct Animator;
}

namespace Quib {

class TimedExecution;

struct TimerAnimationParam {
  float TimeToPlayInSeconds = 2;  // the remaining time at which it plays
  std::string AnimatorParameter;  // a trigger
  RECORD(TimerAnimationParam)
};

// Fires triggers towards the end of a countdown. Its value is the time that is left.
class TimerAnimationBinding : public Binding {
 public:
  void HandleSceneStart() override;
  void HandleDestruction() override;
  void SetValue(const Engine::Any& value) override;
  void StartTimer();

 private:
  void ResetPlayedClips() { _timerAnimationParamsList = _timerAnimationParams; }
  void SetLastAnimationDelay();
  void OnTimerUpdated(float elapsed);

  bool _playOnlyOneClipPerTime = true;
  Engine::Ref<Engine::Animator> _animator;                     // null: the one on its object
  std::vector<TimerAnimationParam> _timerAnimationParams;      // by time, the last one first
  std::vector<TimerAnimationParam> _timerAnimationParamsList;  // still to play
  std::shared_ptr<TimedExecution> _timedExecution;
  float _time = 0;         // remaining at the last value
  float _elapsedTime = 0;  // since then
  DESCRIBED(TimerAnimationBinding)
};

}  // namespace Quib
