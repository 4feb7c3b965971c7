#pragma once

#include "source/Battle/Skills/VadovContext.h"

namespace Quib::Battle {

class ActiveStatusEffect;

// What a status does to its fighter: it changes stats, heals, damages, freezes, or only adds its tags.
struct StatusBehaviours {
  static void CheckBehaviour(EStatusEffectType statusEffectType);  // throws OutOfRangeError for a type that has none
  static void HandleEvent(VadovContext& context, ActiveStatusEffect& activeEffect, EActiveEffectEvent effectEvent);
};

}  // namespace Quib::Battle
