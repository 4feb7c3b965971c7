#pragma once

#include "engine/core/Time.h"
#include "source/Common/Assets/FibonacciBackoff.h"

namespace Quib {

// For whoever waits for times that the server names. A server that goes on naming one that is past must not be asked each
// second: the pauses grow, up to a minute, until it names another.
class RepeatedTime {
 public:
  RepeatedTime() { _pause.SetMaximumWaitingTime(60); }
  void Begin(int64_t serverTime) {
    if (std::exchange(_time, serverTime) == serverTime) return;
    _pause.Reset();
    _cameAt = {};
  }
  void Come() {
    _cameAt = Engine::Time::Real();
    _pause.IncrementWaitingTime();
  }
  // Seconds, if it is past. Whoever begins it once more doesn't wait from the start.
  double Pause() const {
    return _cameAt ? std::max(*_cameAt + _pause.CurrentWaitingTime() - Engine::Time::Real(), 1.0) : 1;
  }

 private:
  int64_t _time = 0;
  std::optional<double> _cameAt;  // real seconds
  FibonacciBackoff _pause;
};

}  // namespace Quib
