#pragma once

#include "source/Battle/Skills/VadovContext.h"

namespace Quib::Battle {

// One status for one target: what the target resists is told, what lands is placed with its tags. One draw or none for
// the resistance, one for the ticks.
void ApplyStatus(VadovTriggerContext& triggerContext, EStatusEffectType statusEffectType,
                 const ApplyStatusEffect& effect, VadovCharacter& perpetrator, VadovCharacter& target);

}  // namespace Quib::Battle
