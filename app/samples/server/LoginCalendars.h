#pragma once

namespace Quib::Samples {

// The calendars of Assets/Samples/game/calendars.json. Players find them at home as soon as they are open.
struct LoginCalendars {
  bool AreOpen = false;
};

}  // namespace Quib::Samples
