#pragma once

#include <cstdint>

namespace Quib {

// How long to wait before the next attempt, in seconds.
struct IFibonacciBackoff {
  virtual ~IFibonacciBackoff() = default;
  virtual int32_t AttemptCount() const = 0;
  virtual float CurrentWaitingTime() const = 0;
  virtual void IncrementWaitingTime() = 0;
  virtual void Reset() = 0;
};

// 1, 1, 2, 3, 5, 8 …; from a maximum on it stays as it is.
class FibonacciBackoff : public IFibonacciBackoff {
 public:
  int32_t AttemptCount() const override { return _attemptCount; }
  float CurrentWaitingTime() const override { return _currentWaitingTime; }
  void IncrementWaitingTime() override {
    float next = _previousWaitingTime + _currentWaitingTime;
    _previousWaitingTime = _currentWaitingTime;
    if (_maximumWaitTime < 1 || next <= float(_maximumWaitTime)) _currentWaitingTime = next;
    ++_attemptCount;
  }
  void Reset() override {  // the maximum stays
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
