#pragma once

#include "engine/core/Time.h"
#include "source/Common/Assets/FibonacciBackoff.h"

namespace Quib {

// For waiting for times that the server names. If the server goes on naming one that is past, it must not be asked each
// second: the pauses grow, up to a minute, until it names another time.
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
  // Seconds to wait if the time is past. The pause runs since the last `Come`, however often it is begun anew.
  double Pause() const {
    return _cameAt ? std::max(*_cameAt + _pause.CurrentWaitingTime() - Engine::Time::Real(), 1.0) : 1;
  }

 private:
  int64_t _time = 0;
  std::optional<double> _cameAt;  // real seconds
  FibonacciBackoff _pause;
};

}  // namespace Quib
