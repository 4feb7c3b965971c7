#pragma once

#include <algorithm>

#include "engine/core/Time.h"

namespace Quib {

// Moves from one value to another in game time, slowly at both ends.
class TimeBasedSmoothedStep {
 public:
  void SetValue(float initial, float final, float seconds) {  // 0 seconds: takes a second
    _initialTime = Engine::Time::Now();
    _initialValue = initial;
    _finalValue = final;
    _timeRatio = seconds > 0 ? 1 / seconds : 1;
  }
  float CurrentTime() const { return float(Engine::Time::Now() - _initialTime) * _timeRatio; }  // 1 at the end
  bool Finished() const { return CurrentTime() >= 1; }
  float GetValue() const {
    const float time = std::clamp(CurrentTime(), 0.0f, 1.0f);
    const float share = time * time * (3 - 2 * time);
    return _finalValue * share + _initialValue * (1 - share);
  }

 private:
  double _initialTime = 0;
  float _initialValue = 0, _finalValue = 0, _timeRatio = 1;
};

}  // namespace Quib
