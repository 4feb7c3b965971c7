#pragma once

#include "source/Features/LoginCalendar/LoginCalendarInfo.h"

namespace Quib {

ENUM(EPredictionResult, PredictionApplied = 0, MustBeRemoved = 1, KeepCurrentState = 2);

// Predicts the server's responses about a calendar, so that the game needn't wait for them when a day passes or is
// claimed.
struct LoginCalendarPredictor {
  static int64_t NextRelease(const LoginCalendarInfo& calendar, int64_t serverTime);  // the next time a day begins
  static EPredictionResult PredictCurrentState(LoginCalendarInfo& calendar, int64_t serverTime);
  static void PredictClaim(LoginCalendarInfo& calendar, int64_t serverTime);
  static int32_t GetPassedDays(const LoginCalendarInfo& calendar, int64_t serverTime);  // since the next reward was due
};

}  // namespace Quib
