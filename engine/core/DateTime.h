#pragma once

#include <compare>

#include "engine/core/Type.h"

namespace Engine {

struct TimeSpan {
  int64_t Ticks = 0;
  auto operator<=>(const TimeSpan&) const = default;
  static TimeSpan Seconds(double s);
  double Seconds() const { return double(Ticks) / 1e7; }
  std::string Text(std::string_view pattern = "c") const;  // "c": [-][d.]hh:mm:ss[.fffffff]; or d, h, m, s, f
};
constexpr TimeSpan operator+(TimeSpan a, TimeSpan b) { return {a.Ticks + b.Ticks}; }
constexpr TimeSpan operator-(TimeSpan a, TimeSpan b) { return {a.Ticks - b.Ticks}; }
constexpr TimeSpan operator-(TimeSpan a) { return {-a.Ticks}; }

ENUM(DateKind, Unspecified, Utc, Local);
struct DateParts {
  int32_t Year = 1, Month = 1, Day = 1, Hour = 0, Minute = 0, Second = 0;
  int64_t Ticks = 0;    // fraction of the second
  int32_t Weekday = 0;  // 0: Sunday
};
struct DateTime {  // 100 ns since year 1
  int64_t Ticks = 0;
  DateKind Kind = DateKind::Unspecified;
  // compares the ticks only, not the kind
  constexpr std::strong_ordering operator<=>(const DateTime& other) const { return Ticks <=> other.Ticks; }
  constexpr bool operator==(const DateTime& other) const { return Ticks == other.Ticks; }
  static DateTime Of(const DateParts& parts, DateKind kind = DateKind::Unspecified);  // OutOfRangeError
  DateParts Parts() const;
  static DateTime FromUnixSeconds(double seconds);
  double UnixSeconds() const;
  int64_t FileTime() const;  // ticks since 1601
  DateTime ToLocal() const;  // an unspecified one counts as Utc here, as local in ToUtc
  DateTime ToUtc() const;
  DateTime AddMonths(int32_t months) const;  // limits the day to the length of the month
  // Patterns: "o" for ISO with 7 digits and the kind; others combine yyyy, MM, MMM, dd, ddd, HH, hh, mm, ss, fff, tt, K
  // and zzz.
  std::string Text(std::string_view pattern = "o") const;
  static std::optional<DateTime> Parse(std::string_view text, std::string_view pattern = "o");
};
constexpr DateTime operator+(DateTime date, TimeSpan span) { return {date.Ticks + span.Ticks, date.Kind}; }
constexpr DateTime operator-(DateTime date, TimeSpan span) { return {date.Ticks - span.Ticks, date.Kind}; }
constexpr TimeSpan operator-(DateTime a, DateTime b) { return {a.Ticks - b.Ticks}; }

// Data: a date as its ISO text, a span as its seconds.
bool ReadData(const Any& data, DateTime& target);
bool ReadData(const Any& data, TimeSpan& target);
Any WriteData(const DateTime& value);
Any WriteData(const TimeSpan& value);

}  // namespace Engine

template <>
struct std::hash<Engine::DateTime> {
  size_t operator()(const Engine::DateTime& date) const noexcept { return std::hash<int64_t>()(date.Ticks); }
};
template <>
struct std::hash<Engine::TimeSpan> {
  size_t operator()(const Engine::TimeSpan& span) const noexcept { return std::hash<int64_t>()(span.Ticks); }
};
