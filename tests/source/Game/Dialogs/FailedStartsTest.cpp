/*
 * Simulates failures minute by minute to check when FailedStarts lets the game restart because of
 * them and when it calls a restart useless.
 */
#include "source/Game/Dialogs/FailedStarts.h"

#include <gtest/gtest.h>

#include "engine/Application.h"

namespace Quib {
namespace {

TEST(FailedStartsTest, TheGameRestartsOnlyOnceForARepeatedFailure) {
  using Minutes = std::vector<int32_t>;
  // A failure met once still counts after 14 minutes but no longer after 16. Once it has come
  // again, it takes about an hour of quiet: 59 minutes are too few, 61 are enough.
  const struct {
    const char* Failure;
    Minutes ComesAt, RestartsAt;
  } cases[] = {{"each ten minutes", {0, 10, 20, 30, 40, 50, 60, 70}, {0}},
               {"each 14 minutes", {0, 14, 28, 42, 56, 70}, {0}},
               {"each 16 minutes", {0, 16, 32}, {0, 16, 32}},
               {"in the new start, then seldom", {0, 1, 60, 119}, {0}},
               {"after an hour of quiet", {0, 10, 71, 72}, {0, 71}}};
  Engine::Application app;
  FailedStarts& starts = FailedStarts::Instance();
  for (const auto& [failure, comesAt, restartsAt] : cases) {
    Minutes begun;
    for (int32_t minute = 0; minute <= comesAt.back(); ++minute, app.Frame(60)) {
      // Asking counts as another occurrence, so it may happen only in the minutes when the failure
      // comes. In the fourth case only the question at 60 keeps the failure remembered at 119.
      if (std::ranges::find(comesAt, minute) == comesAt.end() || starts.IsRestartUseless(failure)) continue;
      starts.Add(failure);
      begun.push_back(minute);
    }
    EXPECT_EQ(begun, restartsAt) << failure;
  }
}

// If the game needs the failing service, the restart fails for the same reason.
TEST(FailedStartsTest, FailedRestartsAreNotForgottenEarlier) {
  Engine::Application app;
  FailedStarts& starts = FailedStarts::Instance();
  for (int32_t start = 0; start < 2; ++start, app.Frame(60)) {
    EXPECT_EQ(starts.IsRestartUseless("a"), start > 0);
    starts.Add("a");
  }
  // This makes 31 minutes since the second Add, enough to forget a single failure but not a
  // repeated one.
  app.Frame(1800);
  EXPECT_TRUE(starts.IsRestartUseless("a"));
}

}  // namespace
}  // namespace Quib
