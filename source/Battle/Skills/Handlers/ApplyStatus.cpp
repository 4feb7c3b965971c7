#include "source/Battle/Skills/Handlers/ApplyStatus.h"

#include "engine/core/Error.h"
#include "source/Battle/Flow/VadovValidator.h"
#include "source/Battle/Model/VadovModel.h"
#include "source/Battle/Skills/EffectHandler.h"

namespace Quib::Battle {

void Hit(VadovTriggerContext& context, const ApplyStatusEffect& effect, VadovCharacter& perpetrator,
         VadovCharacter& target) {
  Engine::NotBuilt("ApplyStatusEffect");
}
static const RegisterEffect<ApplyStatusEffect> _applyStatus;

void ApplyStatus(VadovTriggerContext& triggerContext, EStatusEffectType statusEffectType,
                 const ApplyStatusEffect& effect, VadovCharacter& perpetrator, VadovCharacter& target) {
  Engine::NotBuilt("ApplyStatus");
}

}  // namespace Quib::Battle
