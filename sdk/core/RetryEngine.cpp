#include "sdk/core/RetryEngine.h"

#include <thread>

#include "engine/core/Random.h"

namespace Kestrix {

// Rounds to the nearest tick, halves to even. Policies are set remotely: values that are too large become the maximum,
// negative ones 0.
static int64_t Ticks(double ticks) {
  return ticks < 9.2e18 ? int64_t(std::max(std::nearbyint(ticks), 0.0)) : INT64_MAX;
}

// Some multiplications use single precision, so that the delays are the same as in all other clients.
static int64_t Delay(const RetryPolicy& policy, int32_t numRetry) {
  int64_t base = policy.BaseDelay.Ticks;
  switch (policy.Strategy) {
    case BackOffStrategies::Exponential:
      return Ticks(std::exp(numRetry) * double(base) * policy.ScaleFactor);
    case BackOffStrategies::Fixed:
      if (numRetry >= int32_t(policy.Sequence.size())) return policy.Sequence.back().Ticks;
      return Ticks(float(policy.Sequence[size_t(numRetry)].Ticks) * policy.ScaleFactor);
    case BackOffStrategies::Polinomial: {
      int64_t secondsOfMinute = base / 10'000'000 % 60;
      double milliseconds = std::round(std::pow(double(numRetry * secondsOfMinute), policy.Exponent) * 1000);
      return Ticks(float(Ticks(milliseconds * 10'000)) * policy.ScaleFactor);
    }
    case BackOffStrategies::Linear:
      return Ticks(double(base) * (numRetry + 1.0));
  }
  return 0;
}

bool RetryPolicy::ShouldRetry(int32_t numRetry) const {
  return numRetry >= 0 && (MaxRetries == 0 || numRetry < MaxRetries);
}

Engine::TimeSpan RetryPolicy::DelayTime(int32_t numRetry) const {
  if (numRetry < 0 || (numRetry == 0 && FastFirst)) return {};
  int64_t delay = Delay(*this, numRetry);
  if (JitterFactor != 0) {
    delay = Ticks(std::floor(((1 - Engine::Random::Unit()) * JitterFactor + 1) * double(delay)));
  }
  return std::min(Engine::TimeSpan{delay}, MaxDelay);
}

Engine::Routine RetryEngine::RunRoutine(RetryPolicy policy, Attempt attempt) {
  for (int32_t numRetry = 0;; ++numRetry) {
    RetryResult result;
    co_await attempt(result);
    if (result.Result != RoutineResult::ERROR_RETRAYABLE || !policy.ShouldRetry(numRetry)) {
      if (result.Result != RoutineResult::OK && result.OnFailure) result.OnFailure();
      co_return;
    }
    co_await Engine::Seconds(policy.DelayTime(numRetry).Seconds());
  }
}

void RetryEngine::Sleep(Engine::TimeSpan time) {
  std::this_thread::sleep_for(std::chrono::microseconds(time.Ticks / 10));
}

}  // namespace Kestrix
