#pragma once

#include <cstdint>
#include <string>

namespace Quib::Samples {

class Visit;

// The calendars of Assets/Samples/game/LoginCalendar/calendars.json. Players find them at home once they are open.
struct LoginCalendars {
  static constexpr int64_t FiveMinutes = 5 * 60 * 1000;
  bool AreOpen = false;
  // So long after his first visit they open for a player by themselves: he sees the town first. 0: they don't.
  int64_t OpenAfter = 0;
};

// Sets how many days of that calendar the player has claimed. The next one is due.
void SetDay(Visit& visit, const std::string& eventId, int32_t claimed);

}  // namespace Quib::Samples
