#pragma once

#include <algorithm>
#include <cstdint>

#include "source/Common/Assets/FibonacciBackoff.h"

namespace Quib {

// Decides when to request data that the server has announced for a certain time. The first request is due at that time.
// As the server may be late, others follow 1, 2, 4, 8 … minutes after it, until the server announces another time.
// Failed requests are repeated with growing pauses, too. All times are server times in Unix milliseconds.
class RequestSchedule {
 public:
  static constexpr int64_t Never = INT64_MAX;

  explicit RequestSchedule(int32_t longestPause = 0) {  // the longest pause after failures, in minutes; 0: no limit
    _minutesToNextTry.SetMaximumWaitingTime(longestPause);
  }

  int64_t NextFor(int64_t announced) const {  // 0 or less: nothing is announced
    if (announced <= 0) return _nextTry;
    const int64_t late = _requestedAt - announced;
    return std::min(late < 0 ? announced : _requestedAt + std::max(late, _minute), _nextTry);
  }
  void HandleRequest(int64_t now) {
    _requestedAt = now;
    _nextTry = Never;
  }
  void HandleResponse() { _minutesToNextTry.Reset(); }
  void HandleFailure(int64_t now) {
    _requestedAt = now;
    _nextTry = now + _minute * int64_t(_minutesToNextTry.CurrentWaitingTime());
    _minutesToNextTry.IncrementWaitingTime();
  }
  bool HasFailed() const { return _minutesToNextTry.AttemptCount() > 0; }  // since the last response

 private:
  static constexpr int64_t _minute = 60'000;

  int64_t _requestedAt = 0, _nextTry = Never;
  FibonacciBackoff _minutesToNextTry;
};

}  // namespace Quib
