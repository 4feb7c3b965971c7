#include "engine/core/Error.h"
#include "source/Battle/Flow/VadovValidator.h"
#include "source/Battle/Model/VadovModel.h"
#include "source/Battle/Skills/EffectHandler.h"

namespace Quib::Battle {

void Hit(VadovTriggerContext& context, const ChangeStatEffect& effect, VadovCharacter& perpetrator,
         VadovCharacter& target) {
  Engine::NotBuilt("ChangeStatEffect");
}
void OnApply(VadovContext& context, const ChangeStatEffect& effect, ActiveEffect& activeEffect) {
  Engine::NotBuilt("ChangeStatEffect");
}
void OnRemove(VadovContext& context, const ChangeStatEffect& effect, ActiveEffect& activeEffect) {
  Engine::NotBuilt("ChangeStatEffect");
}
static const RegisterEffect<ChangeStatEffect> _changeStat;

void Hit(VadovTriggerContext& context, const ChangeTurnMeterEffect& effect, VadovCharacter& perpetrator,
         VadovCharacter& target) {
  Engine::NotBuilt("ChangeTurnMeterEffect");
}
static const RegisterEffect<ChangeTurnMeterEffect> _changeTurnMeter;

void Hit(VadovTriggerContext& context, const GrantResistanceEffect& effect, VadovCharacter& perpetrator,
         VadovCharacter& target) {
  Engine::NotBuilt("GrantResistanceEffect");
}
void OnApply(VadovContext& context, const GrantResistanceEffect& effect, ActiveEffect& activeEffect) {
  Engine::NotBuilt("GrantResistanceEffect");
}
void OnRemove(VadovContext& context, const GrantResistanceEffect& effect, ActiveEffect& activeEffect) {
  Engine::NotBuilt("GrantResistanceEffect");
}
static const RegisterEffect<GrantResistanceEffect> _grantResistance;

void Hit(VadovTriggerContext& context, const ChangeAbsoluteResistanceEffect& effect, VadovCharacter& perpetrator,
         VadovCharacter& target) {
  Engine::NotBuilt("ChangeAbsoluteResistanceEffect");
}
void OnApply(VadovContext& context, const ChangeAbsoluteResistanceEffect& effect, ActiveEffect& activeEffect) {
  Engine::NotBuilt("ChangeAbsoluteResistanceEffect");
}
static const RegisterEffect<ChangeAbsoluteResistanceEffect> _changeAbsoluteResistance;

void Hit(VadovTriggerContext& context, const DecreaseCooldownEffect& effect, VadovCharacter& perpetrator,
         VadovCharacter& target) {
  Engine::NotBuilt("DecreaseCooldownEffect");
}
static const RegisterEffect<DecreaseCooldownEffect> _decreaseCooldown;

}  // namespace Quib::Battle
