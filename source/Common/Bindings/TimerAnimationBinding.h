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
  float TimeToPlayInSeconds = 2;  // left when it plays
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
  Engine::Ref<Engine::Animator> _animator;                     // none: that of the object
  std::vector<TimerAnimationParam> _timerAnimationParams;      // by time, the last one to play first
  std::vector<TimerAnimationParam> _timerAnimationParamsList;  // still to play
  std::shared_ptr<TimedExecution> _timedExecution;
  float _time = 0;         // was left at the last value
  float _elapsedTime = 0;  // since
  DESCRIBED(TimerAnimationBinding)
};

}  // namespace Quib
