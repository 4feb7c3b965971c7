#pragma once

namespace Quib {

// The UI states of this feature that code names.
struct LoginCalendarStates {
  static constexpr const char* CALENDAR_COMING_SOON_POPUP = "CALENDAR_COMING_SOON_POPUP";
  static constexpr const char* CALENDAR_EXPIRED_POPUP = "CALENDAR_EXPIRED_POPUP";
};

}  // namespace Quib
