/*
 * Checks that a burst of requests leads to one call at once and one more after the interval.
 */
#include "source/Common/Util/ThrottledCall.h"

#include <gtest/gtest.h>

#include "engine/Application.h"

namespace Quib {
namespace {

TEST(ThrottledCallTest, RequestsAreCombinedEvenAfterAFailure) {
  Engine::Application app;
  app.Start();
  int32_t calls = 0;
  ThrottledCall reading(2, [&calls] {
    if (++calls == 1) throw Engine::MissingError("There is nothing to read.");
  });
  const auto requestFiveTimes = [&reading] {
    for (int32_t i = 0; i < 5; ++i) reading.Request();
  };
  // The first request calls immediately and fails. The other four share the call that follows 2
  // seconds later.
  requestFiveTimes();
  EXPECT_EQ(calls, 1);
  app.Frames(3, 1);
  EXPECT_EQ(calls, 2);
  app.Frames(5, 1);
  EXPECT_EQ(calls, 2);  // there was no request since
  requestFiveTimes();
  EXPECT_EQ(calls, 3);
}

}  // namespace
}  // namespace Quib
