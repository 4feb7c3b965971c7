#pragma once

#include <cstdint>

#include "engine/core/DateTime.h"

namespace Quib {

struct DateTimeUtils {
  static Engine::DateTime UnixEpoch() { return FromUnixTime(0); }
  static int64_t TotalSecondsSinceUnixEpoch(Engine::DateTime dateTime) {  // whatever its kind
    return (dateTime - UnixEpoch()).Ticks / 10'000'000;
  }
  static Engine::DateTime FromUnixTime(int64_t unixTime) {  // milliseconds, as the server counts
    return Engine::DateTime::FromUnixSeconds(0) + Engine::TimeSpan{unixTime * 10'000};
  }
};

}  // namespace Quib
