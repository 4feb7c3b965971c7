#pragma once

#include "engine/core/Type.h"

namespace Engine {

struct TimeSpan {
  int64_t Ticks = 0;
  auto operator<=>(const TimeSpan&) const = default;
  static TimeSpan Seconds(double s);
  double Seconds() const;
};
ENUM(DateKind, Unspecified, Utc, Local);
struct DateTime {  // 100 ns since year 1
  int64_t Ticks = 0;
  DateKind Kind = DateKind::Unspecified;
  std::strong_ordering operator<=>(const DateTime& other) const;  // by ticks only
  bool operator==(const DateTime& other) const;
  static DateTime FromUnixSeconds(double seconds);
  double UnixSeconds() const;
  int64_t FileTime() const;  // ticks since 1601
  DateTime ToLocal() const;
  DateTime ToUtc() const;
  DateTime AddMonths(int32_t months) const;                // the day is clamped
  std::string Text(std::string_view pattern = "o") const;  // "o": ISO with 7 digits and its kind
  static std::optional<DateTime> Parse(std::string_view text, std::string_view pattern = "o");
};

}  // namespace Engine
