#pragma once

#include "engine/core/Object.h"

namespace Quib {

// The leaderboard of an event, as the player stands in it.
class EventLeaderboardInfo : public Engine::Object {
 protected:
  EventLeaderboardInfo() = default;
};

}  // namespace Quib
