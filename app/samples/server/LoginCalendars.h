#pragma once

#include <cstdint>
#include <string>

namespace Quib::Samples {

class ServerCall;

// The calendars in Assets/Samples/game/LoginCalendar/calendars.json. Once they are open, the player finds them at home.
struct LoginCalendars {
  static constexpr int64_t FiveMinutes = 5 * 60 * 1000;
  bool AreOpen = false;
  // The time between a player's first visit and the opening of the calendars, so that the player sees the town first.
  // 0: they don't open by themselves.
  int64_t OpenAfter = 0;
};

// Sets how many days of that calendar the player has claimed. The next day can then be claimed.
void SetDay(ServerCall& call, const std::string& eventId, int32_t claimed);

}  // namespace Quib::Samples
