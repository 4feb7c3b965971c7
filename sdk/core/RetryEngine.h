#pragma once

#include <functional>

#include "engine/core/DateTime.h"
#include "engine/core/Error.h"
#include "engine/core/Routine.h"

namespace Kestrix {

ENUM(BackOffStrategies, Exponential, Fixed, Polinomial, Linear);

// How often something is tried again, and how long is waited before.
struct RetryPolicy {
  BackOffStrategies Strategy = BackOffStrategies::Exponential;
  int32_t MaxRetries = 0;  // 0: no limit; below 0: no retry
  Engine::TimeSpan BaseDelay = Engine::TimeSpan::Seconds(1);
  Engine::TimeSpan MaxDelay = {INT64_MAX};
  float ScaleFactor = 1;
  double JitterFactor = 0;                      // 0.5: up to half as long again
  bool FastFirst = false;                       // the first retry comes at once
  int32_t Exponent = 0;                         // of Polinomial
  std::vector<Engine::TimeSpan> Sequence = {};  // of Fixed, which needs one

  // `numRetry` is the number of retries already made.
  bool ShouldRetry(int32_t numRetry) const;
  Engine::TimeSpan DelayTime(int32_t numRetry) const;
};

struct RetryEngine {
  NESTED_ENUM(RoutineResult, OK, ERROR_RETRAYABLE, ERROR_NO_RETRAYABLE)
  struct RetryResult {
    RoutineResult Result = RoutineResult::OK;
    std::function<void()> OnFailure = {};  // called once, when there is no further try
  };

  // To be awaited. An attempt is a routine that leaves in `result` how it went:
  //   co_await RetryEngine::RunRoutine(policy, [this](auto& result) { return Send(result); });
  using Attempt = std::function<Engine::Routine(RetryResult& result)>;
  static Engine::Routine RunRoutine(RetryPolicy policy, Attempt attempt);

  // For a worker thread, which it puts to sleep in between. Errors of kind E lead to another try, others to the caller.
  template <class E = Engine::Error>
  static void Run(const RetryPolicy& policy, const std::function<void()>& action) {
    for (int32_t numRetry = 0;; ++numRetry) {
      try {
        return action();
      } catch (const E&) {
        if (!policy.ShouldRetry(numRetry)) throw;
      }
      Sleep(policy.DelayTime(numRetry));
    }
  }

 private:
  static void Sleep(Engine::TimeSpan time);
};

}  // namespace Kestrix
