// What becomes of a calendar while its player is away, and when a day is claimed.
#include "source/Features/LoginCalendar/LoginCalendarPredictor.h"

#include <gtest/gtest.h>

namespace Quib {
namespace {

constexpr int64_t Hour = 60 * 60 * 1000, Day = LoginCalendarInfo::Day;
constexpr int64_t Release = 1000 * Day + 10 * Hour;  // of the next day that can be claimed

enum Kind { Plain, Resettable, Streak, ResettableStreak };
LoginCalendarInfo Calendar(Kind kind, int16_t claimed) {
  LoginCalendarInfo calendar;
  calendar.IsResettable = kind == Resettable || kind == ResettableStreak;
  calendar.IsStreak = kind == Streak || kind == ResettableStreak;
  calendar.Drops.resize(7);
  calendar.LastClaimIndex = claimed;
  calendar.StartDate = Release - 20 * Day;
  calendar.EndDate = Release + 100 * Day;
  calendar.NextClaimReleaseDate = Release;
  return calendar;
}

TEST(LoginCalendarPredictorTest, WhoStaysAwayLosesWhatHisCalendarSays) {
  using enum EPredictionResult;
  struct Case {
    Kind Of;
    int16_t Claimed;
    int64_t Away;  // time since the release
    EPredictionResult Result;
    int16_t ClaimedThen;
    int64_t ReleaseThen;  // time after the first release
  } cases[] = {
      {Resettable, 3, -Hour, KeepCurrentState, 3, 0},
      {Resettable, 3, Day - 1, KeepCurrentState, 3, 0},
      {Resettable, 3, Day, PredictionApplied, 0, Day},
      {Resettable, 3, 40 * Day + 5 * Hour, PredictionApplied, 0, 40 * Day},
      {Plain, 3, 2 * Day + Hour, PredictionApplied, 3, 2 * Day},
      {Plain, 7, 2 * Day + Hour, KeepCurrentState, 7, 2 * Day},
      {ResettableStreak, 5, Day + Hour, PredictionApplied, 0, Day},
      {ResettableStreak, 1, Day + Hour, KeepCurrentState, 1, Day},
      {Streak, 9, Day + Hour, PredictionApplied, 9, Day},
      {Plain, 3, 100 * Day, MustBeRemoved, 3, 0},
  };
  for (const Case& one : cases) {
    LoginCalendarInfo calendar = Calendar(one.Of, one.Claimed);
    const auto place = &one - cases;
    EXPECT_EQ(LoginCalendarPredictor::PredictCurrentState(calendar, Release + one.Away), one.Result) << place;
    EXPECT_EQ(calendar.LastClaimIndex, one.ClaimedThen) << place;
    EXPECT_EQ(calendar.NextClaimReleaseDate - Release, one.ReleaseThen) << place;
  }
  LoginCalendarInfo endless = Calendar(Plain, 3);
  endless.EndDate = endless.StartDate;
  EXPECT_EQ(LoginCalendarPredictor::PredictCurrentState(endless, Release + 1000 * Day), PredictionApplied);
}

TEST(LoginCalendarPredictorTest, EachDayIsClaimedOnce) {
  for (auto [kind, claimed, then, isDone] :
       {std::tuple(Plain, 3, 4, false), {Plain, 6, 7, true}, {Resettable, 6, 0, false}, {Streak, 9, 10, false}}) {
    LoginCalendarInfo calendar = Calendar(kind, int16_t(claimed));
    LoginCalendarPredictor::PredictClaim(calendar, Release - 1);
    EXPECT_EQ(calendar.LastClaimIndex, claimed) << "too early";
    for (int32_t tap = 0; tap < 2; ++tap) LoginCalendarPredictor::PredictClaim(calendar, Release + 5 * Hour);
    EXPECT_EQ(calendar.LastClaimIndex, then);
    EXPECT_EQ(calendar.NextClaimReleaseDate, Release + Day);
    EXPECT_TRUE(calendar.IsCurrentPrizeClaimed(Release + 5 * Hour));
    EXPECT_EQ(calendar.IsCurrentPrizeClaimed(Release + Day), isDone);
  }
}

}  // namespace
}  // namespace Quib
