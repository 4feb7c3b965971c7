#pragma once

#include "source/Battle/Skills/VadovContext.h"

namespace Quib::Battle {

// The share of a damage by percent that the target is spared, told where it resisted. Damage over time asks too.
CustomFloat HandlePercentageDamageResistance(VadovContext& context, const BaseEffect& effect, VadovCharacter& target,
                                             VadovCharacter& perpetrator);

}  // namespace Quib::Battle
