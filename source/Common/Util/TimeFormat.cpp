#include "source/Common/Util/TimeFormat.h"

#include <algorithm>
#include <cmath>

#include "source/Common/Util/StringUtils.h"

namespace Quib {

static constexpr int32_t _minute = 60, _hour = 3600, _day = 86400;
static constexpr int32_t _maxDays = 99;

static constexpr std::string_view _daysLocKey = "ui_timer_days";
static constexpr std::string_view _hoursLocKey = "alliance_member_status_last_online_hour";
static constexpr std::string_view _minutesLocKey = "alliance_member_status_last_online_minute";
static constexpr std::string_view _secondsLocKey = "ui_timer_seconds";
static constexpr std::string_view _daysAndHoursLocKey = "ui_spaced_days_hours";
static constexpr std::string_view _hoursAndMinutesLocKey = "ui_spaced_hours_minutes";
static constexpr std::string_view _minutesAndSecondsLocKey = "ui_spaced_minutes_seconds";

static TimeFormat::DecomposedTime LengthOf(int32_t timeS) {
  TimeFormat::DecomposedTime time(std::abs(int64_t(timeS)));
  time.Days = std::min(time.Days, _maxDays);
  return time;
}

static std::string NumberText(int32_t number) { return number == 0 ? "00" : std::to_string(number); }

static std::string OneUnit(int32_t number, std::string_view suffixLocKey, BaseLocalizationService& locale) {
  return NumberText(number) + locale.Localize(suffixLocKey);
}

static std::string TwoUnits(int32_t larger, int32_t smaller, std::string_view locKey, BaseLocalizationService& locale) {
  return StringUtils::TryFormat(locale.Localize(locKey), NumberText(larger), NumberText(smaller));
}

std::string TimeFormat::FormatTime(int32_t timeS, BaseLocalizationService& locale) {
  DecomposedTime time = LengthOf(timeS);
  if (time.Days > 0 && time.Hours > 0) return TwoUnits(time.Days, time.Hours, _daysAndHoursLocKey, locale);
  if (time.Days > 0) return OneUnit(time.Days, _daysLocKey, locale);
  if (time.Hours > 0 && time.Minutes > 0) return TwoUnits(time.Hours, time.Minutes, _hoursAndMinutesLocKey, locale);
  if (time.Hours > 0) return OneUnit(time.Hours, _hoursLocKey, locale);
  if (time.Minutes > 0) return TwoUnits(time.Minutes, time.Seconds, _minutesAndSecondsLocKey, locale);
  return (timeS < 0 ? "- " : "") + OneUnit(time.Seconds, _secondsLocKey, locale);
}

std::string TimeFormat::FormatTimeWithCap(int32_t timeS, BaseLocalizationService& locale, int64_t maxTimeCap,
                                          std::string_view capLocKey) {
  return timeS > maxTimeCap ? locale.Localize(capLocKey) : FormatTime(timeS, locale);
}

std::string TimeFormat::FormatTimeOnlyFirstDigit(int32_t timeS, BaseLocalizationService& locale) {
  DecomposedTime time = LengthOf(timeS);
  if (time.Days > 0) return OneUnit(time.Days, _daysLocKey, locale);
  if (time.Hours > 0) return OneUnit(time.Hours, _hoursLocKey, locale);
  if (time.Minutes > 0) return OneUnit(time.Minutes, _minutesLocKey, locale);
  return (timeS < 0 ? "- " : "") + OneUnit(time.Seconds, _secondsLocKey, locale);
}

std::string TimeFormat::FormatAge(int32_t timeS, BaseLocalizationService& locale) {
  const DecomposedTime time = LengthOf(timeS);
  if (time.Days > 0 || time.Hours > 0) return FormatTime(timeS, locale);
  return FormatTimeOnlyFirstDigit(std::abs(timeS), locale);
}

std::string TimeFormat::FormatElapsedMinutes(int64_t milliseconds, BaseLocalizationService& locale) {
  int64_t minutes = std::max<int64_t>(0, milliseconds / 60'000);
  return minutes == 0 ? "" : FormatAge(int32_t(std::min<int64_t>(minutes * _minute, INT32_MAX)), locale);
}

bool TimeFormat::FormattedTimeIsDifferent(int32_t oldTimeS, int32_t newTimeS) {
  DecomposedTime before(oldTimeS), now(newTimeS);
  if (before.Days != now.Days) return true;
  if (before.Days >= 1) return before.Hours != now.Hours;
  if (before.Hours != now.Hours) return true;
  if (before.Hours >= 1) return before.Minutes != now.Minutes;
  return before.Minutes != now.Minutes || before.Seconds != now.Seconds;
}

float TimeFormat::GetRelevantTimeToUpdate(float timeInSeconds) {
  if (!(timeInSeconds > 0)) return 0;
  if (timeInSeconds < _hour) return 1;
  float unit = timeInSeconds > _day ? _hour : _minute;
  return std::fmod(timeInSeconds, unit) + 1;  // just after the change
}

static int32_t UnitShownFor(int32_t timeS) {
  return timeS >= _day ? _day : timeS >= _hour ? _hour : timeS >= _minute ? _minute : 1;
}

int32_t TimeFormat::Ceil(int32_t timeS) { return Floor(timeS) + UnitShownFor(timeS); }
int32_t TimeFormat::Floor(int32_t timeS) { return timeS - timeS % UnitShownFor(timeS); }

}  // namespace Quib
