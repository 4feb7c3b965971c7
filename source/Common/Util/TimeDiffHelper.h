#pragma once

#include <algorithm>
#include <cstdint>

#include "engine/core/DateTime.h"
#include "engine/core/Time.h"

namespace Quib {

// Seconds between two server times, which are in milliseconds, or between two times of the device.
struct TimeDiffHelper {
  // Seconds until then; 0 if it is past. The result fits into an int32_t, even if the server sends a time that is never
  // reached.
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
