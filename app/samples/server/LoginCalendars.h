#pragma once

#include <cstdint>

namespace Quib::Samples {

// The calendars of Assets/Samples/game/LoginCalendar/calendars.json. Players find them at home as soon as they are open.
struct LoginCalendars {
  bool AreOpen = false;
  int64_t OpenAt = 0;  // the announced time; 0: none is
};

}  // namespace Quib::Samples
