#include "source/Battle/Skills/Handlers/Damage.h"

#include "engine/core/Error.h"
#include "source/Battle/Flow/VadovValidator.h"
#include "source/Battle/Model/VadovModel.h"
#include "source/Battle/Skills/EffectHandler.h"

namespace Quib::Battle {

void Hit(VadovTriggerContext& context, const DamageEffect& effect, VadovCharacter& perpetrator,
         VadovCharacter& target) {
  Engine::NotBuilt("DamageEffect");
}
static const RegisterEffect<DamageEffect> _damage;

void Hit(VadovTriggerContext& context, const DamagePercentEffect& effect, VadovCharacter& perpetrator,
         VadovCharacter& target) {
  Engine::NotBuilt("DamagePercentEffect");
}
static const RegisterEffect<DamagePercentEffect> _damagePercent;

CustomFloat HandlePercentageDamageResistance(VadovContext& context, const BaseEffect& effect, VadovCharacter& target,
                                             VadovCharacter& perpetrator) {
  Engine::NotBuilt("HandlePercentageDamageResistance");
}

}  // namespace Quib::Battle
