#include "engine/core/Error.h"
#include "source/Battle/Flow/VadovValidator.h"
#include "source/Battle/Model/VadovModel.h"
#include "source/Battle/Skills/EffectHandler.h"

namespace Quib::Battle {

void Hit(VadovTriggerContext& context, const ConvertStatusEffect& effect, VadovCharacter& perpetrator,
         VadovCharacter& target) {
  Engine::NotBuilt("ConvertStatusEffect");
}
static const RegisterEffect<ConvertStatusEffect> _convertStatus;

void Hit(VadovTriggerContext& context, const RemoveStatusEffect& effect, VadovCharacter& perpetrator,
         VadovCharacter& target) {
  Engine::NotBuilt("RemoveStatusEffect");
}
static const RegisterEffect<RemoveStatusEffect> _removeStatus;

void Hit(VadovTriggerContext& context, const StealStatusEffect& effect, VadovCharacter& perpetrator,
         VadovCharacter& target) {
  Engine::NotBuilt("StealStatusEffect");
}
static const RegisterEffect<StealStatusEffect> _stealStatus;

void Handle(VadovTriggerContext& context, const ScrambleEffect& effect, VadovCharacter& perpetrator) {
  Engine::NotBuilt("ScrambleEffect");
}
static const RegisterEffect<ScrambleEffect> _scramble;

void Hit(VadovTriggerContext& context, const IdleSwapEffect& effect, VadovCharacter& perpetrator,
         VadovCharacter& target) {
  Engine::NotBuilt("IdleSwapEffect");
}
static const RegisterEffect<IdleSwapEffect> _idleSwap;

}  // namespace Quib::Battle
