#pragma once

#include <functional>

#include "engine/core/DateTime.h"
#include "engine/core/Error.h"
#include "engine/core/Routine.h"

namespace Kestrix {

ENUM(BackOffStrategies, Exponential, Fixed, Polinomial, Linear);

// The number of retries and the delays before them.
struct RetryPolicy {
  BackOffStrategies Strategy = BackOffStrategies::Exponential;
  int32_t MaxRetries = 0;  // 0: no limit; negative: no retries
  Engine::TimeSpan BaseDelay = Engine::TimeSpan::Seconds(1);
  Engine::TimeSpan MaxDelay = {INT64_MAX};
  float ScaleFactor = 1;
  double JitterFactor = 0;                      // 0.5: a delay may be up to 50 % longer
  bool FastFirst = false;                       // the first retry has no delay
  int32_t Exponent = 0;                         // for Polinomial
  std::vector<Engine::TimeSpan> Sequence = {};  // for Fixed, which requires it

  // `numRetry` is the number of retries already made.
  bool ShouldRetry(int32_t numRetry) const;
  Engine::TimeSpan DelayTime(int32_t numRetry) const;
};

struct RetryEngine {
  NESTED_ENUM(RoutineResult, OK, ERROR_RETRAYABLE, ERROR_NO_RETRAYABLE)
  struct RetryResult {
    RoutineResult Result = RoutineResult::OK;
    std::function<void()> OnFailure = {};  // called once if the last attempt has failed
  };

  // A routine that runs `attempt` until it succeeds, can't be retried or has no retries left. An attempt is a routine
  // that stores its outcome in `result`:
  //   co_await RetryEngine::RunRoutine(policy, [this](auto& result) { return Send(result); });
  using Attempt = std::function<Engine::Routine(RetryResult& result)>;
  static Engine::Routine RunRoutine(RetryPolicy policy, Attempt attempt);

  // For worker threads, which sleep between the attempts. An exception of type E leads to a retry, any other is passed
  // on.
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
