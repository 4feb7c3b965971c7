#include "engine/core/DateTime.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <ctime>

#include "engine/core/Error.h"

using namespace Engine;

struct DateTimeTest : testing::Test {
  DateTimeTest() {
    setenv("TZ", "CET-1CEST,M3.5.0,M10.5.0/3", 1);
    tzset();
  }
};

TEST_F(DateTimeTest, DatesAreCountedFromTheYearOne) {
  DateTime date = DateTime::FromUnixSeconds(1700000000.25);
  EXPECT_EQ(date.Ticks, 638355968002500000);
  EXPECT_EQ(date.Kind, DateKind::Utc);
  EXPECT_DOUBLE_EQ(date.UnixSeconds(), 1700000000.25);
  EXPECT_EQ(date.FileTime(), 133444736002500000);
  EXPECT_EQ(date.Text(), "2023-11-14T22:13:20.2500000Z");
  EXPECT_EQ(DateTime().Text(), "0001-01-01T00:00:00.0000000");
  EXPECT_EQ(DateTime::FromUnixSeconds(1e300).Parts().Year, 9999);
}

TEST_F(DateTimeTest, LocalTimesRespectDaylightSaving) {
  DateTime winter = *DateTime::Parse("2024-01-15T12:00:00Z");
  DateTime summer = *DateTime::Parse("2024-07-15T12:00:00Z");
  EXPECT_EQ(winter.ToLocal().Text("HH zzz"), "13 +01:00");
  EXPECT_EQ(summer.ToLocal().Text(), "2024-07-15T14:00:00.0000000+02:00");
  EXPECT_EQ(summer.ToLocal().ToUtc(), summer);
  EXPECT_EQ(DateTime::FromUnixSeconds(-0.5).ToLocal().ToUtc().UnixSeconds(), -0.5);
}

TEST_F(DateTimeTest, DatesCanBeParsedFromTheirText) {
  DateTime date = *DateTime::Parse("2024-02-29T23:05:09.0120000");
  EXPECT_EQ(date.Kind, DateKind::Unspecified);
  for (const char* pattern : {"o", "yyyy-MM-dd HH:mm:ss.fff", "yyyyMMddHHmmssfff", "ddd, d MMMM yyyy h:m:s.FFF tt",
                              "yy'y'M\\Md HH:mm:ss.fff"}) {
    auto back = DateTime::Parse(date.Text(pattern), pattern);
    ASSERT_TRUE(back) << date.Text(pattern);
    EXPECT_EQ(*back, date) << pattern;
  }
  EXPECT_EQ(date.Text("R"), "Thu, 29 Feb 2024 23:05:09 GMT");
  EXPECT_EQ(DateTime::Parse("2024-02-29T23:05:09+01:00")->ToUtc().Text("s"), "2024-02-29T22:05:09");
  EXPECT_EQ(DateTime::Parse("2024-02-29T23:05:09.123456789Z")->Parts().Ticks, 1234567);
  EXPECT_EQ(DateTime::Parse("2024-02-29")->Parts().Day, 29);
}

TEST_F(DateTimeTest, InvalidDatesAreRejected) {
  for (const char* text : {"", "x", "2023-02-29", "2024-13-01", "2024-02-29T24:00:00", "2024-02-29T23:05:09Q",
                           "2024-02-29T23:05", "2024-02-29T23:05:09. Z"}) {
    EXPECT_FALSE(DateTime::Parse(text)) << text;
  }
}

TEST_F(DateTimeTest, AddedMonthsLimitTheDay) {
  DateTime date = *DateTime::Parse("2024-01-31T10:00:00");
  EXPECT_EQ(date.AddMonths(1).Text("s"), "2024-02-29T10:00:00");
  EXPECT_EQ(date.AddMonths(-2).Text("s"), "2023-11-30T10:00:00");
  EXPECT_THROW(date.AddMonths(200000), OutOfRangeError);
}

TEST_F(DateTimeTest, TimeSpansAreFormatted) {
  EXPECT_EQ(TimeSpan::Seconds(90061.5).Text(), "1.01:01:01.5000000");
  EXPECT_EQ(TimeSpan::Seconds(-5).Text(), "-00:00:05");
  EXPECT_EQ(TimeSpan::Seconds(90061.5).Text("d'd' hh\\:mm\\:ss.f"), "1d 01:01:01.5");
}
