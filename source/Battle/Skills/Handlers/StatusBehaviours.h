#pragma once

#include "source/Battle/Skills/VadovContext.h"

namespace Quib::Battle {

class ActiveStatusEffect;

// What a status does while it lies on a fighter: changes of stats, healing, damage, freezing, or just its tags.
struct StatusBehaviours {
  static void CheckBehaviour(EStatusEffectType statusEffectType);  // OutOfRangeError for a type that has none
  static void HandleEvent(VadovContext& context, ActiveStatusEffect& activeEffect, EActiveEffectEvent effectEvent);
};

}  // namespace Quib::Battle
