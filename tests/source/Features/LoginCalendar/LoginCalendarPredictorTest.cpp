// Tests how a calendar changes while the player is away, and when a day is claimed.
#include "source/Features/LoginCalendar/LoginCalendarPredictor.h"

#include <gtest/gtest.h>

namespace Quib {
namespace {

constexpr int64_t _hour = 60 * 60 * 1000, Day = LoginCalendarInfo::Day;
constexpr int64_t _release = 1000 * Day + 10 * _hour;  // of the next day that can be claimed

enum Kind { Plain, Resettable, Streak, ResettableStreak };
LoginCalendarInfo Calendar(Kind kind, int16_t claimed) {
  LoginCalendarInfo calendar;
  calendar.IsResettable = kind == Resettable || kind == ResettableStreak;
  calendar.IsStreak = kind == Streak || kind == ResettableStreak;
  calendar.Drops.resize(7);
  calendar.LastClaimIndex = claimed;
  calendar.StartDate = _release - 20 * Day;
  calendar.EndDate = _release + 100 * Day;
  calendar.NextClaimReleaseDate = _release;
  return calendar;
}

TEST(LoginCalendarPredictorTest, MissedDaysAreHandledByTheKindOfCalendar) {
  using enum EPredictionResult;
  struct Case {
    Kind Of;
    int16_t Claimed;
    int64_t Away;  // time since the release
    EPredictionResult Result;
    int16_t ClaimedThen;
    int64_t ReleaseThen;  // time after the first release
  } cases[] = {
      {Resettable, 3, -_hour, KeepCurrentState, 3, 0},
      {Resettable, 3, Day - 1, KeepCurrentState, 3, 0},
      {Resettable, 3, Day, PredictionApplied, 0, Day},
      {Resettable, 3, 40 * Day + 5 * _hour, PredictionApplied, 0, 40 * Day},
      {Plain, 3, 2 * Day + _hour, PredictionApplied, 3, 2 * Day},
      {Plain, 7, 2 * Day + _hour, KeepCurrentState, 7, 2 * Day},
      {ResettableStreak, 5, Day + _hour, PredictionApplied, 0, Day},
      {ResettableStreak, 1, Day + _hour, KeepCurrentState, 1, Day},
      {Streak, 9, Day + _hour, PredictionApplied, 9, Day},
      {Plain, 3, 100 * Day, MustBeRemoved, 3, 0},
  };
  for (const Case& one : cases) {
    LoginCalendarInfo calendar = Calendar(one.Of, one.Claimed);
    const auto place = &one - cases;
    EXPECT_EQ(LoginCalendarPredictor::PredictCurrentState(calendar, _release + one.Away), one.Result) << place;
    EXPECT_EQ(calendar.LastClaimIndex, one.ClaimedThen) << place;
    EXPECT_EQ(calendar.NextClaimReleaseDate - _release, one.ReleaseThen) << place;
  }
  LoginCalendarInfo endless = Calendar(Plain, 3);
  endless.EndDate = endless.StartDate;
  EXPECT_EQ(LoginCalendarPredictor::PredictCurrentState(endless, _release + 1000 * Day), PredictionApplied);
}

TEST(LoginCalendarPredictorTest, EachDayIsClaimedOnce) {
  for (auto [kind, claimed, then, isDone] :
       {std::tuple(Plain, 3, 4, false), {Plain, 6, 7, true}, {Resettable, 6, 0, false}, {Streak, 9, 10, false}}) {
    LoginCalendarInfo calendar = Calendar(kind, int16_t(claimed));
    LoginCalendarPredictor::PredictClaim(calendar, _release - 1);
    EXPECT_EQ(calendar.LastClaimIndex, claimed) << "too early";
    for (int32_t tap = 0; tap < 2; ++tap) LoginCalendarPredictor::PredictClaim(calendar, _release + 5 * _hour);
    EXPECT_EQ(calendar.LastClaimIndex, then);
    EXPECT_EQ(calendar.NextClaimReleaseDate, _release + Day);
    EXPECT_TRUE(calendar.IsCurrentPrizeClaimed(_release + 5 * _hour));
    EXPECT_EQ(calendar.IsCurrentPrizeClaimed(_release + Day), isDone);
  }
}

}  // namespace
}  // namespace Quib
