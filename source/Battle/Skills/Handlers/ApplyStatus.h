#pragma once

#include "source/Battle/Skills/VadovContext.h"

namespace Quib::Battle {

// Applies one status to one target with its tags, or reports that the target resists. Draws at most one random number
// for the resistance, and one for the ticks.
void ApplyStatus(VadovTriggerContext& triggerContext, EStatusEffectType statusEffectType,
                 const ApplyStatusEffect& effect, VadovCharacter& perpetrator, VadovCharacter& target);

}  // namespace Quib::Battle
