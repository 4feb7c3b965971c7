#pragma once

#include <algorithm>
#include <cstdint>

#include "engine/core/DateTime.h"
#include "engine/core/Time.h"

namespace Quib {

// Seconds between the server's times, which count milliseconds, and between the device's own.
struct TimeDiffHelper {
  // Until then; 0 when it is over. Fits into an int32_t, even if the server names a time that never comes.
  static float GetDifferenceInSeconds(int64_t timestamp, int64_t serverTime) {
    return std::clamp(GetDifferenceInSecondsUnclamped(timestamp, serverTime), 0.0f, 2e9f);
  }
  static float GetDifferenceInSecondsUnclamped(int64_t timestamp, int64_t serverTime) {
    return float(timestamp - serverTime) / 1000;
  }
  static double GetElapsedTimeInSeconds(Engine::DateTime startDateTime, Engine::DateTime& now) {  // of a local time
    now = Engine::Time::Utc().ToLocal();
    return (now - startDateTime).Seconds();
  }
  static double GetElapsedTimeInSeconds(Engine::DateTime startDateTime) {
    Engine::DateTime now;
    return GetElapsedTimeInSeconds(startDateTime, now);
  }
};

}  // namespace Quib
