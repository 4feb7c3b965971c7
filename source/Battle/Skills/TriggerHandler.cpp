#include "source/Battle/Skills/TriggerHandler.h"

#include "engine/core/Error.h"

namespace Quib::Battle {

void TriggerHandler::RunTrigger(const Trigger& trigger, EActivationMoment moment, VadovSkillContext& skillContext,
                                VadovCharacter& perpetrator) {
  Engine::NotBuilt("TriggerHandler::RunTrigger");
}
void TriggerHandler::RemoveEffects(const Trigger& trigger, VadovContext& skillContext, VadovCharacter& perpetrator,
                                   CharacterList& targetList, const BaseEffect& baseEffect, int32_t repeatCount) {
  Engine::NotBuilt("TriggerHandler::RemoveEffects");
}

}  // namespace Quib::Battle
