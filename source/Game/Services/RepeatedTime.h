#pragma once

#include "engine/core/Time.h"
#include "source/Common/Assets/FibonacciBackoff.h"

namespace Quib {

// Limits how often something happens that is due at a time from the server. If the server keeps sending a time in the
// past, the pauses grow, up to a minute, until it sends another time.
class RepeatedTime {
 public:
  RepeatedTime() { _pause.SetMaximumWaitingTime(60); }
  void Begin(int64_t serverTime) {
    if (std::exchange(_time, serverTime) == serverTime) return;
    _pause.Reset();
    _lastDueAt = {};
  }
  void HandleDue() {
    _lastDueAt = Engine::Time::Real();
    _pause.IncrementWaitingTime();
  }
  // Seconds to wait if the time is past. Counted from the last HandleDue, however often this is called.
  double Pause() const {
    return _lastDueAt ? std::max(*_lastDueAt + _pause.CurrentWaitingTime() - Engine::Time::Real(), 1.0) : 1;
  }

 private:
  int64_t _time = 0;
  std::optional<double> _lastDueAt;  // real seconds
  FibonacciBackoff _pause;
};

}  // namespace Quib
