#pragma once

#include <cstdint>
#include <string>

#include "source/Common/Localization/BaseLocalizationService.h"

namespace Quib {

// Formats durations for players: "2d 4h", "5m 10s", "9s", with one or two units.
struct TimeFormat {
  struct DecomposedTime {
    explicit DecomposedTime(int64_t seconds)
        : Days(int32_t(seconds / 86400)),
          Hours(int32_t(seconds % 86400 / 3600)),
          Minutes(int32_t(seconds % 3600 / 60)),
          Seconds(int32_t(seconds % 60)) {}
    int32_t Days, Hours, Minutes, Seconds;
  };

  // A negative time has a sign only if it consists of seconds alone.
  static std::string FormatTime(int32_t timeS, BaseLocalizationService& locale);
  static std::string FormatTimeWithCap(int32_t timeS, BaseLocalizationService& locale, int64_t maxTimeCap,
                                       std::string_view capLocKey);
  static std::string FormatTimeOnlyFirstDigit(int32_t timeS, BaseLocalizationService& locale);
  // For past times, which may be negative: omits the seconds if there are minutes.
  static std::string FormatAge(int32_t timeS, BaseLocalizationService& locale);
  // The time since that server time, in whole minutes; "" if it is less than one.
  template <class GlobalTimeFacade>
  static std::string GetLastTimeFromTimestampFormatted(int64_t timeStamp, GlobalTimeFacade& timeFacade,
                                                       BaseLocalizationService& localizationService) {
    return FormatElapsedMinutes(timeFacade.ServerTime() - timeStamp, localizationService);
  }

  static bool FormattedTimeIsDifferent(int32_t oldTimeS, int32_t newTimeS);
  static float GetRelevantTimeToUpdate(float timeInSeconds);  // until the text of a countdown changes

  // Round to the largest unit, such as hours. Ceil always goes up: an hour becomes two.
  static int32_t Ceil(int32_t timeS);
  static int32_t Floor(int32_t timeS);

 private:
  static std::string FormatElapsedMinutes(int64_t milliseconds, BaseLocalizationService& locale);
};

}  // namespace Quib
