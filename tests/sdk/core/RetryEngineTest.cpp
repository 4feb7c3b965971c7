/*
 * Checks how long the SDK waits between attempts, when it gives up, and how a wait for a condition
 * ends. The first test computes delays from policies alone. The next two run the engine as a
 * routine, driven by the frames of an application, and as a blocking call that retries on
 * exceptions. Small helper objects record times, failures and the end of their routines, and have
 * to outlive the routines that point to them.
 */
#include "sdk/core/RetryEngine.h"

#include <gtest/gtest.h>

#include "engine/Application.h"
#include "engine/core/Random.h"
#include "sdk/core/WaitUntilWithTimeout.h"

namespace Kestrix {
namespace {

using Engine::TimeSpan;

TEST(RetryPolicyTest, DelaysFollowTheRetryStrategy) {
  const std::vector<TimeSpan> sequence = {TimeSpan::Seconds(1), TimeSpan::Seconds(2), TimeSpan::Seconds(5)};
  // Each case lists the delays for attempts 0, 1, 2 and so on. The default grows by powers of e;
  // with MaxDelay 5 and FastFirst, attempt 0 waits 0 and attempt 2 is cut from 7.39 to 5. Fixed
  // scales its sequence 1, 2, 5 to 2, 4, 10, then stays at an unscaled 5. Linear ignores the
  // factor: 2 * 1, 2 * 2, 2 * 3.
  const std::pair<RetryPolicy, std::vector<double>> cases[] = {
      {{}, {1, 2.7182818, 7.3890561, 20.0855369, 54.59815}},
      {{.ScaleFactor = 2}, {2, 5.4365637}},
      {{.MaxDelay = TimeSpan::Seconds(5), .FastFirst = true}, {0, 2.7182818, 5}},
      {{.Strategy = BackOffStrategies::Fixed, .ScaleFactor = 2, .Sequence = sequence}, {2, 4, 10, 5, 5}},
      {{.Strategy = BackOffStrategies::Polinomial, .BaseDelay = TimeSpan::Seconds(63), .Exponent = 2}, {0, 9, 36}},
      {{.Strategy = BackOffStrategies::Polinomial}, {1, 1}},
      {{.Strategy = BackOffStrategies::Linear, .BaseDelay = TimeSpan::Seconds(2), .ScaleFactor = 10}, {2, 4, 6}}};
  for (const auto& [policy, delays] : cases) {
    for (size_t i = 0; i < delays.size(); ++i) {
      EXPECT_EQ(policy.DelayTime(int32_t(i)), TimeSpan::Seconds(delays[i]))
          << Engine::EnumName(policy.Strategy) << " " << i;
    }
  }
  // e to the power of 1000 exceeds even a double, so the delay has to saturate instead of
  // overflowing. A negative base delay, below, ends at zero.
  EXPECT_EQ(RetryPolicy().DelayTime(1000), TimeSpan{INT64_MAX});
  EXPECT_EQ(RetryPolicy{.BaseDelay = TimeSpan::Seconds(-1)}.DelayTime(30), TimeSpan());
  // With a scripted draw of 0, a jitter factor of 0.5 lengthens the first delay from 1 to 1.5
  // seconds.
  Engine::Random::Script({0});
  EXPECT_EQ(RetryPolicy{.JitterFactor = 0.5}.DelayTime(0), TimeSpan::Seconds(1.5));
}

// Fails a given number of times, then succeeds.
struct Attempts : Engine::Object {
  Engine::Routine Try(RetryEngine::RetryResult& result) {
    co_await Engine::NextFrame();
    Times.push_back(Engine::Time::Now());
    result.OnFailure = [this] { ++Failures; };
    // Times already contains the current try: with FailCount 2, tries 1 and 2 fail and try 3
    // leaves the result untouched, which counts as success.
    if (int32_t(Times.size()) <= FailCount) result.Result = Kind;
  }
  Engine::Routine Run(RetryPolicy policy) {
    co_await RetryEngine::RunRoutine(policy, [this](auto& result) { return Try(result); });
    HasEnded = true;
  }
  int32_t FailCount = 0;
  RetryEngine::RoutineResult Kind = RetryEngine::RoutineResult::ERROR_RETRAYABLE;
  std::vector<double> Times;
  int32_t Failures = 0;
  bool HasEnded = false;
};

TEST(RetryEngineTest, AFailedRoutineIsRetriedIfThatIsAllowed) {
  struct Case {
    int32_t FailCount;
    RetryEngine::RoutineResult Kind;
    size_t Tries;
    int32_t Failures;
  };
  using enum RetryEngine::RoutineResult;
  // OnFailure is expected once, after the last try, and not for failures that are retried: two
  // failures before a success count 0. An error that can't be retried ends after one try.
  for (auto [failCount, kind, tries, failures] :
       {Case{0, OK, 1, 0}, {2, ERROR_RETRAYABLE, 3, 0}, {9, ERROR_RETRAYABLE, 3, 1}, {9, ERROR_NO_RETRAYABLE, 1, 1}}) {
    Engine::Application app;
    Attempts attempts;
    attempts.FailCount = failCount;
    attempts.Kind = kind;
    Engine::Routines::Start(attempts.Run({.Strategy = BackOffStrategies::Linear, .MaxRetries = 2}));
    EXPECT_TRUE(app.FramesUntil([&] { return attempts.HasEnded; }));
    EXPECT_EQ(attempts.Times.size(), tries);
    EXPECT_EQ(attempts.Failures, failures);
    // Two retries with linear delays wait 1 and 2 seconds, so 3 seconds lie between the first and
    // the third try.
    if (tries == 3) EXPECT_NEAR(attempts.Times[2] - attempts.Times[0], 3, 0.2);
  }
}

TEST(RetryEngineTest, OnAWorkerOnlyTheExpectedErrorIsRetried) {
  // BaseDelay is given as a raw value of 1, not as Seconds(1), which keeps the test from really
  // waiting.
  RetryPolicy policy{.Strategy = BackOffStrategies::Linear, .MaxRetries = 3, .BaseDelay = {1}};
  int32_t tries = 0;
  RetryEngine::Run<Engine::ArgumentError>(policy, [&] {
    if (++tries < 3) throw Engine::OutOfRangeError("is an argument error, too");
  });
  EXPECT_EQ(tries, 3);
  EXPECT_THROW(RetryEngine::Run<Engine::ArgumentError>(policy, [&] { throw Engine::FormatError("is none"); }),
               Engine::FormatError);
  tries = 0;
  auto fails = [&] {
    ++tries;
    throw Engine::ArgumentError("each time");
  };
  EXPECT_THROW(RetryEngine::Run<Engine::ArgumentError>(policy, fails), Engine::ArgumentError);
  // The first try and MaxRetries = 3 further ones; then the last error reaches the caller.
  EXPECT_EQ(tries, 4);
}

struct Waiting : Engine::Object {
  Engine::Routine Run(std::string failure) {
    // Starts at minus the current time, so adding the time at the end leaves the duration.
    Seconds = -Engine::Time::Now();
    try {
      co_await WaitUntilWithTimeout([this] { return Holds; }, 1, failure);
    } catch (const Engine::Error& error) { Failure = error.what(); }
    Seconds += Engine::Time::Now();
    HasEnded = true;
  }
  bool Holds = false, HasEnded = false;
  double Seconds = 0;
  std::string Failure;
};

TEST(WaitUntilWithTimeoutTest, WaitingEndsAtTheTimeLimitAndFailsIfRequired) {
  for (std::string failure : {"", "no token"}) {
    Engine::Application app;
    Waiting late, quick;
    quick.Holds = true;
    Engine::Routines::Start(late.Run(failure));
    Engine::Routines::Start(quick.Run(failure));
    // No frame has run yet: a condition that already holds must let the routine finish within
    // Start.
    EXPECT_TRUE(quick.HasEnded);
    EXPECT_TRUE(app.FramesUntil([&] { return late.HasEnded; }));
    EXPECT_NEAR(late.Seconds, 1, 0.05);
    EXPECT_EQ(late.Failure, failure.empty() ? "" : "Expectation failed: no token");
  }
}

}  // namespace
}  // namespace Kestrix
