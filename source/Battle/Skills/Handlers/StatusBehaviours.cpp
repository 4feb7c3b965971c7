#include "source/Battle/Skills/Handlers/StatusBehaviours.h"

#include "engine/core/Error.h"

namespace Quib::Battle {

void StatusBehaviours::CheckBehaviour(EStatusEffectType statusEffectType) {
  Engine::NotBuilt("StatusBehaviours::CheckBehaviour");
}
void StatusBehaviours::HandleEvent(VadovContext& context, ActiveStatusEffect& activeEffect,
                                   EActiveEffectEvent effectEvent) {
  Engine::NotBuilt("StatusBehaviours::HandleEvent");
}

}  // namespace Quib::Battle
