#pragma once

#include "engine/core/Type.h"

namespace Quib {

// The phases of a war. The server's records use these numbers.
ENUM(EAllianceWarsPhase, Matchmaking = -5, OutOfWar = -4, Undefined = -3, Enlistment = -2, Enlisted = -1,
     Preparation = 0, PreInvasion = 1, Invasion1 = 2, Invasion2 = 3, Invasion3 = 4, Celebration = 5, Idle = 6);

inline bool IsInvasion(EAllianceWarsPhase phase) {
  return phase >= EAllianceWarsPhase::Invasion1 && phase <= EAllianceWarsPhase::Invasion3;
}

}  // namespace Quib
