#pragma once

#include "source/Features/LoginCalendar/LoginCalendarInfo.h"

namespace Quib {

ENUM(EPredictionResult, PredictionApplied = 0, MustBeRemoved = 1, KeepCurrentState = 2);

// Knows what the server will say of a calendar: days pass and are claimed here before it has answered.
struct LoginCalendarPredictor {
  static EPredictionResult PredictCurrentState(LoginCalendarInfo& calendar, int64_t serverTime);
  static void PredictClaim(LoginCalendarInfo& calendar, int64_t serverTime);
  static int32_t GetPassedDays(const LoginCalendarInfo& calendar, int64_t serverTime);  // since the next reward was due
};

}  // namespace Quib
