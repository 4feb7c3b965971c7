#pragma once

#include <cstdint>

namespace Quib {

// How long to wait before the next attempt, in seconds: 1, 1, 2, 3, 5, 8 …; from a maximum on it stays as it is.
class FibonacciBackoff {
 public:
  int32_t AttemptCount() const { return _attemptCount; }
  float CurrentWaitingTime() const { return _currentWaitingTime; }
  void IncrementWaitingTime() {
    float next = _previousWaitingTime + _currentWaitingTime;
    _previousWaitingTime = _currentWaitingTime;
    if (_maximumWaitTime < 1 || next <= float(_maximumWaitTime)) _currentWaitingTime = next;
    ++_attemptCount;
  }
  void Reset() {  // the maximum stays
    _previousWaitingTime = 0;
    _currentWaitingTime = 1;
    _attemptCount = 0;
  }
  void SetMaximumWaitingTime(int32_t maximumWaitingTime) { _maximumWaitTime = maximumWaitingTime; }  // 0: none

 private:
  float _previousWaitingTime = 0, _currentWaitingTime = 1;
  int32_t _attemptCount = 0, _maximumWaitTime = 0;
};

}  // namespace Quib
