#pragma once

#include "source/Battle/Skills/VadovContext.h"

namespace Quib::Battle {

// Returns true if the target resists the effect, and adds an outcome for that. Draws a random number unless the target
// is immune.
bool RollResistance(VadovContext& context, EVadovEffectResist resist, const BaseEffect& effect,
                    VadovCharacter& perpetrator, VadovCharacter& target);

// Returns the share of a percentage damage that the target doesn't take. Draws a random number and adds an outcome like
// RollResistance. Also used for damage over time.
CustomFloat HandlePercentageDamageResistance(VadovContext& context, const BaseEffect& effect, VadovCharacter& target,
                                             VadovCharacter& perpetrator);

// For percentage damage and damage over time: a sturdy target survives once, with 1 health. Returns false if it takes
// the damage.
bool SurvivesAsSturdy(VadovContext& context, const BaseEffect& effect, VadovCharacter& perpetrator,
                      VadovCharacter& target, int32_t damage);
void AddKnockoutOutcomes(VadovContext& context, const BaseEffect& effect, VadovCharacter& perpetrator,
                         VadovCharacter& target);

}  // namespace Quib::Battle
