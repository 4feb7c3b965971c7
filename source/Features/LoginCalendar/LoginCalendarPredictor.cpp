#include "source/Features/LoginCalendar/LoginCalendarPredictor.h"

namespace Quib {

using enum EPredictionResult;

int64_t LoginCalendarPredictor::NextRelease(const LoginCalendarInfo& calendar, int64_t serverTime) {
  const int64_t first = calendar.NextClaimReleaseDate;
  return serverTime < first ? first : first + ((serverTime - first) / calendar.Day + 1) * calendar.Day;
}

EPredictionResult LoginCalendarPredictor::PredictCurrentState(LoginCalendarInfo& calendar, int64_t serverTime) {
  if (calendar.HasCalendarEnded(serverTime) && !calendar.IsInfinite()) return MustBeRemoved;
  if (serverTime < calendar.LimitClaimDate()) return KeepCurrentState;
  calendar.NextClaimReleaseDate = NextRelease(calendar, serverTime) - calendar.Day;
  const bool hasNothingToLose = calendar.IsStreak && calendar.LastClaimIndex <= 1;
  if (hasNothingToLose || (calendar.IsCompleted() && !calendar.IsResettable)) return KeepCurrentState;
  if (calendar.IsResettable) calendar.LastClaimIndex = 0;
  return PredictionApplied;
}

void LoginCalendarPredictor::PredictClaim(LoginCalendarInfo& calendar, int64_t serverTime) {
  if (calendar.IsCurrentPrizeClaimed(serverTime)) return;
  calendar.NextClaimReleaseDate = NextRelease(calendar, serverTime);
  ++calendar.LastClaimIndex;
  // After the last day the calendar starts again.
  if (calendar.IsResettable && calendar.IsCompleted()) calendar.LastClaimIndex = 0;
}

int32_t LoginCalendarPredictor::GetPassedDays(const LoginCalendarInfo& calendar, int64_t serverTime) {
  return int32_t((serverTime - calendar.LimitClaimDate()) / calendar.Day + 1);
}

}  // namespace Quib
