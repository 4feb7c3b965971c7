#pragma once

#include "engine/core/Type.h"

namespace Quib {

// How a gacha wheel stops.
ENUM(EGachaBehavior, SpinSlow = 0, SpinSlowBounce = 1, SpinNormal = 2, SpinNormalBounce = 3, Jackpot = 4);

}  // namespace Quib
