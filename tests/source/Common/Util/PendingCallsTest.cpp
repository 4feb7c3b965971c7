#include "source/Common/Util/PendingCalls.h"

#include <gtest/gtest.h>

#include <functional>

namespace Quib {
namespace {

TEST(PendingCallsTest, ACallIsPendingUntilItsLastCallbackIsReleased) {
  PendingCalls calls;
  std::function<void()> done, failed;
  if (auto mark = calls.Begin("a")) {
    done = [mark] {};
    failed = [mark] {};
  }
  EXPECT_FALSE(calls.Begin("a"));
  EXPECT_TRUE(calls.Begin("b"));
  done = {};
  EXPECT_TRUE(calls.IsPending("a"));
  failed = {};
  EXPECT_FALSE(calls.IsPending("a"));
}

TEST(PendingCallsTest, AReleasedCallDoesNotEndTheNextOne) {
  auto calls = std::make_unique<PendingCalls>();
  auto first = calls->Begin();
  first.Release();
  auto second = calls->Begin();
  EXPECT_TRUE(second);
  first = {};  // the end of the first call doesn't end the second one
  EXPECT_TRUE(calls->IsPending());
  calls.reset();  // a reply may come after its service was destroyed
}

}  // namespace
}  // namespace Quib
