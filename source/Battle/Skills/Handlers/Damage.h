#pragma once

#include "source/Battle/Skills/VadovContext.h"

namespace Quib::Battle {

// Draws a random number. Reports an effect that is resisted.
bool HasResisted(VadovContext& context, EVadovEffectResist resist, const BaseEffect& effect,
                 VadovCharacter& perpetrator, VadovCharacter& target, bool* isAbsolute = nullptr);

// The share of a percentage damage that the target doesn't take. Reports the resistance. Damage over time uses it, too.
CustomFloat HandlePercentageDamageResistance(VadovContext& context, const BaseEffect& effect, VadovCharacter& target,
                                             VadovCharacter& perpetrator);

// For damage that isn't an attack: a sturdy target survives once, with 1 health. Returns false if it takes the damage.
bool SurvivesAsSturdy(VadovContext& context, const BaseEffect& effect, VadovCharacter& perpetrator,
                      VadovCharacter& target, int32_t damage);
void AddKnockoutOutcomes(VadovContext& context, const BaseEffect& effect, VadovCharacter& perpetrator,
                         VadovCharacter& target);

}  // namespace Quib::Battle
