#pragma once

#include <cstdint>
#include <string>

namespace Quib::Samples {

class Visit;

// The calendars of Assets/Samples/game/LoginCalendar/calendars.json. Players find them at home once they are open.
struct LoginCalendars {
  bool AreOpen = false;
  int64_t OpenAt = 0;  // the announced time; 0: no time is announced
};

// Sets how many days of that calendar the player has claimed. The next one is due.
void SetDay(Visit& visit, const std::string& eventId, int32_t claimed);

}  // namespace Quib::Samples
