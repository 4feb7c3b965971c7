#pragma once

#include "source/Battle/Skills/VadovContext.h"

namespace Quib::Battle {

// Draws, and tells what is resisted.
bool HasResisted(VadovContext& context, EVadovEffectResist resist, const BaseEffect& effect,
                 VadovCharacter& perpetrator, VadovCharacter& target, bool* isAbsolute = nullptr);

// The share of a damage by percent that the target is spared, told where it resisted. Damage over time asks too.
CustomFloat HandlePercentageDamageResistance(VadovContext& context, const BaseEffect& effect, VadovCharacter& target,
                                             VadovCharacter& perpetrator);

// For damage that is no attack: a sturdy target keeps 1 health instead of falling, once. False: it takes the damage.
bool SurvivesAsSturdy(VadovContext& context, const BaseEffect& effect, VadovCharacter& perpetrator,
                      VadovCharacter& target, int32_t damage);
void TellKnockout(VadovContext& context, const BaseEffect& effect, VadovCharacter& perpetrator, VadovCharacter& target);

}  // namespace Quib::Battle
