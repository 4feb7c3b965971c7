#include "engine/core/Error.h"
#include "source/Battle/Flow/VadovValidator.h"
#include "source/Battle/Model/VadovModel.h"
#include "source/Battle/Skills/EffectHandler.h"

namespace Quib::Battle {

void Hit(VadovTriggerContext& context, const HealEffect& effect, VadovCharacter& perpetrator, VadovCharacter& target) {
  Engine::NotBuilt("HealEffect");
}
static const RegisterEffect<HealEffect> _heal;

void Hit(VadovTriggerContext& context, const ReviveEffect& effect, VadovCharacter& perpetrator,
         VadovCharacter& target) {
  Engine::NotBuilt("ReviveEffect");
}
static const RegisterEffect<ReviveEffect> _revive;

}  // namespace Quib::Battle
