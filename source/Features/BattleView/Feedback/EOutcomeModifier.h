#pragma once

#include "engine/core/Type.h"

namespace Quib {

// How a blow has landed. If a fighter has two outcomes, the lower one is told.
ENUM(EOutcomeModifier, None = 0, CriticalHit = 1, Hit = 2, Dodge = 3, Miss = 4);

}  // namespace Quib
