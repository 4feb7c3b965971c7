#pragma once

#include "engine/core/Type.h"

namespace Quib {

// The result of an attack on a fighter. If a fighter has two outcomes, the lower one is shown.
ENUM(EOutcomeModifier, None = 0, CriticalHit = 1, Hit = 2, Dodge = 3, Miss = 4);

}  // namespace Quib
