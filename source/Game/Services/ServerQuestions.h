#pragma once

#include <algorithm>
#include <cstdint>

#include "source/Common/Assets/FibonacciBackoff.h"

namespace Quib {

// When to ask the server for what it has announced for a time. It is asked when that comes and, as it may be late, 1,
// 2, 4, 8 … minutes after it, until it names another time. What has failed is asked again, more and more seldom, too.
// All times are the server's, in Unix milliseconds.
class ServerQuestions {
 public:
  static constexpr int64_t Never = INT64_MAX;

  explicit ServerQuestions(int32_t longestPause = 0) {  // after failures, in minutes; 0: it grows on and on
    _minutesToNextTry.SetMaximumWaitingTime(longestPause);
  }

  int64_t NextFor(int64_t announced) const {  // 0 or less: nothing is announced
    if (announced <= 0) return _nextTry;
    const int64_t late = _askedAt - announced;
    return std::min(late < 0 ? announced : _askedAt + std::max(late, _minute), _nextTry);
  }
  void HandleQuestion(int64_t now) {
    _askedAt = now;
    _nextTry = Never;
  }
  void HandleAnswer() { _minutesToNextTry.Reset(); }
  void HandleFailure(int64_t now) {
    _askedAt = now;
    _nextTry = now + _minute * int64_t(_minutesToNextTry.CurrentWaitingTime());
    _minutesToNextTry.IncrementWaitingTime();
  }
  bool HasFailed() const { return _minutesToNextTry.AttemptCount() > 0; }  // since the last answer

 private:
  static constexpr int64_t _minute = 60'000;

  int64_t _askedAt = 0, _nextTry = Never;
  FibonacciBackoff _minutesToNextTry;
};

}  // namespace Quib
