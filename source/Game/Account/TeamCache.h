#pragma once

#include <cstdint>

namespace Quib {

namespace Client {
struct TPlayerTeamSinceResponse;
}

// The teams that the player used last, which a login brings up to date; the feature itself keeps them.
struct TeamCache {
  static int64_t LastSavedTimestamp();  // server milliseconds
  static void Update(const Client::TPlayerTeamSinceResponse& answer);
};

}  // namespace Quib
