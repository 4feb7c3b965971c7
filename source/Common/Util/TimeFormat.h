#pragma once

#include <cstdint>
#include <string>

#include "source/Common/Localization/BaseLocalizationService.h"

namespace Quib {

// Durations as players read them: "2d 4h", "5m 10s", "9s", in one or two units.
struct TimeFormat {
  struct DecomposedTime {
    explicit DecomposedTime(int64_t seconds)
        : Days(int32_t(seconds / 86400)),
          Hours(int32_t(seconds % 86400 / 3600)),
          Minutes(int32_t(seconds % 3600 / 60)),
          Seconds(int32_t(seconds % 60)) {}
    int32_t Days, Hours, Minutes, Seconds;
  };

  // Below 0: only the seconds, when they stand alone, show a sign.
  static std::string FormatTime(int32_t timeS, BaseLocalizationService& locale);
  static std::string FormatTimeWithCap(int32_t timeS, BaseLocalizationService& locale, int64_t maxTimeCap,
                                       std::string_view capLocKey);
  static std::string FormatTimeOnlyFirstDigit(int32_t timeS, BaseLocalizationService& locale);
  // Of what is past, also of a time below 0: no seconds beside minutes.
  static std::string FormatAge(int32_t timeS, BaseLocalizationService& locale);
  // How long ago the server's time was, in whole minutes; "" for less than one.
  template <class GlobalTimeFacade>
  static std::string GetLastTimeFromTimestampFormatted(int64_t timeStamp, GlobalTimeFacade& timeFacade,
                                                       BaseLocalizationService& localizationService) {
    return FormatElapsedMinutes(timeFacade.ServerTime() - timeStamp, localizationService);
  }

  static bool FormattedTimeIsDifferent(int32_t oldTimeS, int32_t newTimeS);
  static float GetRelevantTimeToUpdate(float timeInSeconds);  // until the text of a countdown changes

  // To the unit that is shown. Ceil always goes up: an hour becomes two.
  static int32_t Ceil(int32_t timeS);
  static int32_t Floor(int32_t timeS);

 private:
  static std::string FormatElapsedMinutes(int64_t milliseconds, BaseLocalizationService& locale);
};

}  // namespace Quib
