/*
 * Checks timers that fire during frames, and the helpers that convert, format and round times. The
 * timer tests pass exact frame lengths to the application and compare the elapsed times their
 * callbacks received. The format tests use a small locale and a fixed clock, so their texts depend
 * on nothing outside. FormatTime, GetRelevantTimeToUpdate and FormattedTimeIsDifferent have to
 * agree on which units are shown, or a countdown would display an old text.
 */
#include <gtest/gtest.h>

#include <cmath>

#include "engine/Application.h"
#include "framework/Framework.h"
#include "source/Common/Util/TimeDiffHelper.h"
#include "source/Common/Util/TimeFormat.h"
#include "source/Common/Util/TimedExecution.h"
#include "source/Common/Util/Unused/DateTimeUtils.h"

using namespace Quib;

namespace {
struct TimedExecutionTest : testing::Test {
  TimedExecutionTest() {
    Morvent::AddFramework();
    App.emplace();
    App->Start();
  }
  void Frames(std::initializer_list<float> lengths) {
    for (float seconds : lengths) App->Frame(seconds);
  }
  // Records the elapsed time that each call gets.
  TimedExecution::DeltaCallback Note() {
    return [this](float elapsed) { Fired.push_back(elapsed); };
  }
  // Optional so that the constructor can add the framework before the application is created.
  std::optional<Engine::Application> App;
  std::vector<float> Fired;
};
}  // namespace

TEST_F(TimedExecutionTest, FiresOncePerFrameAndCarriesDelaysOver) {
  auto timer = TimedExecution::StartNew(Note(), 1);
  Frames({0.5f, 0.5f});
  EXPECT_EQ(Fired, std::vector<float>());  // exactly the delay is not enough
  // The first 0.25 brings the total to 1.25, which fires and leaves 0.25. The next two frames
  // reach exactly 1, and the last one fires at 1.25 again.
  Frames({0.25f, 0.25f, 0.5f, 0.25f});
  EXPECT_EQ(Fired, (std::vector<float>{1.25f, 1.25f}));
  Fired.clear();
  // Drops the 0.25 left over, or the next call would get 3.25.
  timer->Restart();
  Engine::Time::SetScale(0);
  // The timer ignores the time scale of 0. A frame of 3 seconds fires once and carries 2 over, so
  // the next frames fire with 2.25 and 1.5, and the remaining 0.75 is too little.
  Frames({3, 0.25f, 0.25f, 0.25f});
  EXPECT_EQ(Fired, (std::vector<float>{3, 2.25f, 1.5f}));
}

TEST_F(TimedExecutionTest, ATimerWaitsForItsDuration) {
  EXPECT_EQ(TimedExecution::StartNew(Note(), 0), nullptr);
  EXPECT_EQ(TimedExecution::StartNew(Note(), NAN), nullptr);
  auto timer = TimedExecution::StartNew(Note(), 10);
  // With 0.5 of 10 seconds left, 9.5 count as elapsed, and the frame of 0.75 makes 10.25.
  timer->SetRemainingTime(0.5f);
  Frames({0.75f});
  EXPECT_EQ(Fired, std::vector<float>{10.25f});
  timer->SetDelay(1);
  timer->Stop();
  Frames({5});
  timer->Start();
  // Neither the 5 seconds while stopped nor the 0.25 left from the first call count: 0.75 + 0.5 =
  // 1.25.
  Frames({0.75f, 0.5f});
  EXPECT_EQ(Fired, (std::vector<float>{10.25f, 1.25f}));
}

TEST_F(TimedExecutionTest, ATimerRunsWithoutItsOwnerUntilStopped) {
  // The returned pointer is dropped, yet this timer fires below. The cleared one does not.
  TimedExecution::StartNew(Note(), 1);
  auto kept = TimedExecution::StartNew(Note(), 1);
  std::weak_ptr<TimedExecution> gone = kept;
  TimedExecution::Clear(kept);
  EXPECT_EQ(kept, nullptr);
  EXPECT_TRUE(gone.expired());
  Frames({2});
  EXPECT_EQ(Fired, std::vector<float>{2});
}

struct CountingScreen : Engine::Object {
  void HandleTime() { ++Count; }
  int Count = 0;
};
// The timer doesn't keep its target alive: once the screen is destroyed, the timer is released
// during the next frame.
TEST_F(TimedExecutionTest, ATimerEndsWithItsTarget) {
  auto screen = Engine::MakeOwned<CountingScreen>();
  std::weak_ptr<TimedExecution> timer =
      TimedExecution::StartNew(Engine::Bind<&CountingScreen::HandleTime>(screen.get()), 1);
  Frames({2});
  EXPECT_EQ(screen->Count, 1);
  EXPECT_FALSE(timer.expired());
  screen.reset();
  Frames({2});
  EXPECT_TRUE(timer.expired());
}

TEST_F(TimedExecutionTest, ATimerCanBeChangedInItsCallback) {
  // The callback captures the variable by reference because the timer doesn't exist yet while its
  // callback is built. Its second call clears the timer that is running it, so the remaining
  // frames add nothing.
  std::shared_ptr<TimedExecution> timer = TimedExecution::Create([&](float elapsed) {
    Fired.push_back(elapsed);
    if (Fired.size() > 1) return TimedExecution::Clear(timer);
    timer->Stop();
    timer->Start();
  });
  timer->SetDelay(1);
  timer->Start();
  Frames({2});
  EXPECT_TRUE(timer->IsRunning());
  Frames({2, 2, 2});
  EXPECT_EQ(Fired.size(), 2u);
  EXPECT_EQ(timer, nullptr);
}

TEST(TimeDiffHelperTest, MillisecondsAreConvertedToSeconds) {
  EXPECT_EQ(TimeDiffHelper::GetDifferenceInSeconds(1700000001500, 1700000000000), 1.5f);
  EXPECT_EQ(TimeDiffHelper::GetDifferenceInSeconds(1700000000000, 1700000001500), 0);
  EXPECT_EQ(TimeDiffHelper::GetDifferenceInSecondsUnclamped(1700000000000, 1700000001500), -1.5f);
  // The difference is capped at 2,000,000,000 seconds, which still fits into an int32_t.
  EXPECT_EQ(int32_t(TimeDiffHelper::GetDifferenceInSeconds(INT64_MAX, 1700000000000)), 2'000'000'000);  // never
}

TEST(DateTimeUtilsTest, TimesAreCountedFrom1970) {
  EXPECT_EQ(DateTimeUtils::FromUnixTime(1000).Text(), "1970-01-01T00:00:01.0000000Z");
  EXPECT_EQ(DateTimeUtils::TotalSecondsSinceUnixEpoch(DateTimeUtils::FromUnixTime(1700000000999)), 1700000000);
  // Parts of a second are cut towards zero, so -1.5 becomes -1 and not -2.
  EXPECT_EQ(DateTimeUtils::TotalSecondsSinceUnixEpoch(DateTimeUtils::FromUnixTime(-1500)), -1);
}

namespace {
constexpr int32_t _minute = 60, _hour = 3600, _day = 86400;

struct Locale : BaseLocalizationService {
  // at() throws for an unknown key, so a formatter that asks for another text fails the test.
  std::string Localize(std::string_view key) override { return Texts.at(std::string(key)); }
  void Dispose() override {}
  std::map<std::string, std::string> Texts{{"ui_timer_days", "d"},
                                           {"alliance_member_status_last_online_hour", "h"},
                                           {"alliance_member_status_last_online_minute", "m"},
                                           {"ui_timer_seconds", "s"},
                                           {"ui_spaced_days_hours", "{0}d {1}h"},
                                           {"ui_spaced_hours_minutes", "{0}h {1}m"},
                                           {"ui_spaced_minutes_seconds", "{0}m {1}s"},
                                           {"long_ago", "long ago"}};
};
struct ServerClock {
  int64_t ServerTime() const { return 1700000000000; }
};
}  // namespace

TEST(TimeFormatTest, ADurationShowsOneOrTwoUnits) {
  Locale locale;
  struct {
    int32_t Seconds;
    std::string Text, FirstOnly;
  } cases[] = {
      {0, "00s", "00s"},
      {5, "5s", "5s"},
      {-5, "- 5s", "- 5s"},
      {65, "1m 5s", "1m"},
      {-65, "1m 5s", "1m"},
      {2 * _minute, "2m 00s", "2m"},
      {_hour, "1h", "1h"},
      {_hour + _minute, "1h 1m", "1h"},
      {_hour + 59, "1h", "1h"},
      {_day, "1d", "1d"},
      {_day + _hour, "1d 1h", "1d"},
      {150 * _day + 23 * _hour, "99d 23h", "99d"},
      {INT32_MIN, "99d 3h", "99d"},
  };
  // The minus sign appears with seconds alone: -65 reads like 65. Zero seconds are shown after
  // minutes, but a zero second unit is left out after hours and days. Days stop at 99 while the
  // hours stay: INT32_MIN is 24855 days and 3 hours, shown as 99d 3h.
  for (const auto& [seconds, text, firstOnly] : cases) {
    EXPECT_EQ(TimeFormat::FormatTime(seconds, locale), text);
    EXPECT_EQ(TimeFormat::FormatTimeOnlyFirstDigit(seconds, locale), firstOnly);
  }
  // The cap itself is still formatted, and the other text starts one second later.
  EXPECT_EQ(TimeFormat::FormatTimeWithCap(_day, locale, _day, "long_ago"), "1d");
  EXPECT_EQ(TimeFormat::FormatTimeWithCap(_day + 1, locale, _day, "long_ago"), "long ago");
}

TEST(TimeFormatTest, AnAgeShowsNoSecondsWithMinutes) {
  Locale locale;
  const std::pair<int32_t, const char*> cases[] = {
      {-5, "5s"}, {5, "5s"}, {-125, "2m"}, {_hour + 61, "1h 1m"}, {_day + _hour, "1d 1h"}, {INT32_MIN, "99d 3h"}};
  for (const auto& [seconds, text] : cases) EXPECT_EQ(TimeFormat::FormatAge(seconds, locale), text) << seconds;
}

TEST(TimeFormatTest, ElapsedTimesCountWholeMinutes) {
  Locale locale;
  ServerClock clock;
  auto ago = [&](int64_t milliseconds) {
    return TimeFormat::GetLastTimeFromTimestampFormatted(clock.ServerTime() - milliseconds, clock, locale);
  };
  // Less than a full minute gives an empty text, and so does a time in the future.
  EXPECT_EQ(ago(59'999), "");
  EXPECT_EQ(ago(-600'000), "");
  EXPECT_EQ(ago(60'000), "1m");
  EXPECT_EQ(ago(clock.ServerTime()), "99d 22h");
}

// A countdown that uses GetRelevantTimeToUpdate must never miss a change of its text, nor update much too often.
TEST(TimeFormatTest, ACountdownIsUpdatedWhenItsTextChanges) {
  struct {
    float Left, Wait;
  } cases[] = {{-3, 0}, {0, 0}, {0.5f, 1}, {3599, 1}, {3661, 2}, {86400, 1}, {90061, 62}, {90000, 1}};
  // The wait is the remainder of the smallest shown unit plus one second. 90061 shows 1d 1h, and
  // 90061 % 3600 = 61, so the text changes after 62 seconds, at 89999. When nothing is left, the
  // wait is 0.
  for (auto [left, wait] : cases) EXPECT_EQ(TimeFormat::GetRelevantTimeToUpdate(left), wait) << left;

  // Both show 3d 4h, as minutes don't appear beside days.
  EXPECT_FALSE(TimeFormat::FormattedTimeIsDifferent(3 * _day + 4 * _hour + 600, 3 * _day + 4 * _hour + 540));
  EXPECT_TRUE(TimeFormat::FormattedTimeIsDifferent(3 * _day + 4 * _hour, 3 * _day + 4 * _hour - 1));
  EXPECT_TRUE(TimeFormat::FormattedTimeIsDifferent(310, 309));
  EXPECT_FALSE(TimeFormat::FormattedTimeIsDifferent(_hour + 5, _hour + 4));
}

TEST(TimeFormatTest, ADurationIsRoundedToItsSmallestShownUnit) {
  struct {
    int32_t Seconds, Floor, Ceil;
  } cases[] = {{-5, -5, -4},       {59, 59, 60},          {60, 60, 120},          {119, 60, 120},
               {3600, 3600, 7200}, {86399, 82800, 86400}, {86400, 86400, 172800}, {100000, 86400, 172800}};
  // The unit is a second below a minute, a minute below an hour, an hour below a day, and a day
  // from there on. Ceil is Floor plus one unit even for exact values: 60 gives 120.
  for (auto [seconds, floor, ceil] : cases) {
    EXPECT_EQ(TimeFormat::Floor(seconds), floor);
    EXPECT_EQ(TimeFormat::Ceil(seconds), ceil);
  }
}
